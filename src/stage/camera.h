#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "stage/painter.h"

namespace stage {

// One of the device's cameras. It films for as long as somebody asks for its pictures.
class Camera {
  public:
    virtual ~Camera() = default;

    virtual std::string name() const = 0;
    virtual bool muted() const = 0;  // the player hasn't allowed its use
    // A wish: the pictures have the nearest size that the camera offers.
    virtual void setMode(int width, int height, int framesPerSecond) = 0;
    // The latest one, lying on its side as a phone's sensor does; null before the first. It is the same
    // object until the next one has been taken.
    virtual std::shared_ptr<const Pixels> picture() = 0;
};

// A desktop has none. The program of another device adds them at its start, and a test those it pretends to
// have.
struct Cameras {
    std::vector<std::shared_ptr<Camera>> all;  // the default one first
    std::function<void()> showPrivacySettings = [] {};
};

}  // namespace stage
