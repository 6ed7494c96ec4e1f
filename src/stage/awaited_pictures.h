#pragma once

namespace stage {

// Keeps screens from coming up in pieces on a machine that is slow to draw pictures. Whoever brings something
// new into view says so:
//
//     World::current().get<AwaitedPictures>().await();
//
// What the player sees then stays until all pictures of the new are there, but no longer than the limit, in
// milliseconds; after a tap that is a moment. Meanwhile he can't tap what he doesn't see yet.
class AwaitedPictures {
  public:
    void await(double limit = 300);
    bool any() const { return until_ > 0; }

    // The stage tells of each drawing; a picture, or a list's row, when it was to be shown and isn't there
    // yet.
    void beginDrawing() { missing_ = 0; }
    void isMissing() { ++missing_; }
    bool isWhole();  // the drawing may be shown
    void giveUp() { until_ = 0; }
    // Drawing finds out what is missing, but takes time from those who draw the pictures.
    bool isTooSoon() const;

  private:
    double until_ = 0;  // by the clock; 0 when nothing is awaited
    double nextLook_ = 0;
    int missing_ = 0;
};

}  // namespace stage
