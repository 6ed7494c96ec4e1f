// Makes the motion files that the game plays, and the maps and pictures of the skill effects, from the tables
// of content/motions:
//
//     make_motions content/motions GAME-FOLDER
//
// NAME.motions becomes the folder art_assets/action/NAME, drawn for 60 frames a second, and its twin NAME_30.
// The tables' language is explained in content/motions/README.md.
#include <algorithm>
#include <cctype>
#include <cmath>
#include <fstream>
#include <iostream>

#include "make_motions/shapes.h"
#include "make_motions/table.h"

using namespace make_motions;
namespace fs = std::filesystem;

namespace {

// The player only knows straight lines, so a way that gets faster or slower is cut into a few of them.
std::vector<Pose> inStraightLines(const std::vector<Pose>& poses, bool everyFrame) {
    // Needs at least one pose, and frames that grow, since each pair is divided by its span.
    std::vector<Pose> cut;
    for (size_t i = 0; i + 1 < poses.size(); ++i) {
        const Pose &from = poses[i], &to = poses[i + 1];
        const int span = to.frame - from.frame;
        const bool isEased = from.way == Way::faster || from.way == Way::slower;
        // An eased span of 6 frames is cut into 3 pieces and one of 20 into 4. There are never
        // more pieces than frames, so no two cuts fall on one frame.
        const int pieces = everyFrame ? span : isEased ? std::clamp(span / 2, 1, 4) : 1;
        for (int piece = 0; piece < pieces; ++piece) {
            const int frames = span * piece / pieces;
            const double time = double(frames) / span;
            // With a span of 6 that gets faster, the cuts at frames 0, 2 and 4 have covered 0, 1/9
            // and 4/9 of the way.
            const double share = from.way == Way::faster   ? time * time
                                 : from.way == Way::slower ? time * (2 - time)
                                                           : time;
            const auto between = [&](double Pose::* value) {
                return std::lerp(from.*value, to.*value, share);
            };
            cut.push_back({from.frame + frames, between(&Pose::x), between(&Pose::y), between(&Pose::scaleX),
                           between(&Pose::scaleY), between(&Pose::turn), between(&Pose::alpha), from.way});
        }
    }
    // The loop gives only the start of each pair, so the last pose is still to be added.
    cut.push_back(poses.back());
    return cut;
}

// Writes the place, size and box of the whole motion from its heading, then one keyframe for each
// straight piece.
void writeMotion(const Line& head, const std::vector<Pose>& poses, int rate, std::ostream& out) {
    // Rounded, since the format has no exponents.
    const auto attribute = [&](const char* name, double value) {
        // Adding 0.0 turns a negative zero, as left by rounding -0.0001, into a plain "0".
        out << ' ' << name << "=\"" << std::round(value * 1000) / 1000 + 0.0 << '"';
    };
    // Frames count from 0, so a last frame of 59 makes a duration of 60.
    out << "<Motion duration=\"" << poses.back().frame + 1
        << "\" xmlns=\"motion\" xmlns:geom=\"geometry\" xmlns:filters=\"filters\">\n<source>\n<Source";
    attribute("frameRate", rate);
    attribute("x", head.number("at", 0));
    attribute("y", head.number("at", 0, 1));
    attribute("scaleX", head.number("scale", 1));
    // A heading with one number for `scale` gets it for both directions, since Line::number falls
    // back to the last number given.
    attribute("scaleY", head.number("scale", 1, 1));
    attribute("rotation", head.number("turn", 0));
    out << ">\n<dimensions><geom:Rectangle";
    size_t place = 0;
    for (const char* name : {"left", "top", "width", "height"})
        attribute(name, head.number("box", 0, place++));
    out << "/></dimensions>\n<transformationPoint><geom:Point";
    attribute("x", head.number("point", 0.5));
    attribute("y", head.number("point", 0.5, 1));
    out << "/></transformationPoint>\n</Source>\n</source>\n";

    for (const Pose& pose : inStraightLines(poses, head.words.contains("every"))) {
        out << "<Keyframe";
        attribute("index", pose.frame);
        // Without a tween the pose stands still until the next keyframe.
        if (pose.way != Way::hold) out << " tweenSnap=\"true\"";
        attribute("x", pose.x);
        attribute("y", pose.y);
        attribute("scaleX", pose.scaleX);
        attribute("scaleY", pose.scaleY);
        attribute("rotation", pose.turn);
        if (head.words.contains("add")) out << " blendMode=\"add\"";
        out << '>';
        if (pose.alpha != 1) {
            out << "<color><Color";
            attribute("alphaMultiplier", pose.alpha);
            out << "/></color>";
        }
        // The ease is 0 because the speeding up or slowing down is already in the spacing of the
        // cut poses.
        if (pose.way != Way::hold) out << "<tweens><SimpleEase ease=\"0\"/></tweens>";
        out << "</Keyframe>\n";
    }
    out << "</Motion>\n";
}

// The folders that one table becomes.
class Sets {
  public:
    Sets(const fs::path& game, const std::string& name) {
        folders_[60] = game / "art_assets/action" / name;
        // Screens always run at 60 frames a second; only battles may be slowed down.
        if (name != "ui") folders_[30] = game / "art_assets/action" / (name + "_30");
    }

    void add(const Motion& motion, const std::string& name) const {
        // Unless the heading says otherwise, 60 frames become 31, so frame 59 lands on frame 30.
        const int frames30 = int(motion.head.number("frames30", (motion.poses.back().frame + 1) / 2 + 1));
        add(name + ".xml", [&](std::ostream& out, int rate) {
            writeMotion(motion.head, rate == 30 ? retimed(motion.poses, frames30 - 1) : motion.poses, rate,
                        out);
        });
    }

    template <class Write>
    void add(const std::string& file, Write&& write) const {
        // Calls the writer once for each rate, so it mustn't use up what it writes. The file name
        // may hold folders, which are made first.
        for (const auto& [rate, folder] : folders_) {
            const fs::path path = folder / file;
            fs::create_directories(path.parent_path());
            std::ofstream out(path);
            write(out, rate);
            // Flushing brings out errors that the buffer would hide, and it fails as well if the
            // file couldn't be opened.
            if (!out.flush()) wrong("cannot write " + path.string());
        }
    }

  private:
    std::map<int, fs::path> folders_;
};

std::string capitalised(std::string word) {
    // std::toupper needs a value in the range of unsigned char, and a plain char may be negative.
    // An empty word stays empty, so a layer without its own palette adds nothing to the picture's
    // name.
    if (!word.empty()) word[0] = char(std::toupper(static_cast<unsigned char>(word[0])));
    return word;
}

// Writes one motion file for each layer, paints the picture it shows, and ends with the map that
// joins the two. The motions are taken by copy because the heading of a target is changed.
void makeEffect(const Effect& effect, const Sets& sets, const Shapes& shapes, const fs::path& game) {
    const std::string& id = effect.head.name;
    std::map<std::string, int> layersOfGroup;
    std::string map;
    for (Motion motion : effect.motions) {
        Line& head = motion.head;
        // These two have no picture and no line in the map, so they skip everything below.
        if (head.name == "attack" || head.name == "hit") {
            sets.add(motion, id + "/" + head.name);
            continue;
        }
        if (head.name != "caster" && head.name != "path" && head.name != "target")
            wrong(id + " has a layer that is no caster, path or target: " + head.name);
        // Moves the target by the effect's reach: with a reach of 100, an `at` of 0 20 becomes 0
        // -80.
        if (head.name == "target")
            head.numbers["at"] = {head.number("at", 0),
                                  head.number("at", 0, 1) - effect.head.number("reach", 0)};
        // Layers are numbered from 1 within their group, so two paths become "path1" and "path2".
        const std::string file = head.name + std::to_string(++layersOfGroup[head.name]);
        sets.add(motion, id + "/" + file);

        // A layer that shows "slash" in "red" gets "SlashRed". Only the layer's own palette goes
        // into the name, while the painting below falls back to the effect's.
        const std::string picture =
            head.text("as", capitalised(head.text("shows")) + capitalised(head.text("in")));
        shapes.paint(head.text("shows"), head.text("in", effect.head.text("in")),
                     game / "art/effects" / ("talvek.skill.res." + id + "." + picture + ".svg"));
        // A map lists its layers from front to back.
        map.insert(0, file + ".xml=" + picture + "\n");
    }
    // Comes after the loop, since the map is only then complete. Both rates get the same one.
    sets.add(id + "/map", [&](std::ostream& out, int) { out << map; });
}

}  // namespace

int main(int count, char** arguments) try {
    if (count != 3) wrong("make_motions content/motions GAME-FOLDER");
    const fs::path tables = arguments[1], game = arguments[2];
    const Shapes shapes(tables / "shapes.xml");
    for (const auto& entry : fs::directory_iterator(tables)) {
        if (entry.path().extension() != ".motions") continue;
        // The inner handler adds the table's path to the message and the outer one prints it. The
        // first bad table ends the run, and what was written before it stays.
        try {
            const Table table = readTable(entry.path());
            const Sets sets(game, entry.path().stem());
            // These are the motions above the first effect of the table; the later ones belong to
            // effects.
            for (const Motion& motion : table.motions) sets.add(motion, motion.head.name);
            for (const Effect& effect : table.effects) makeEffect(effect, sets, shapes, game);
        } catch (const std::exception& error) {
            wrong(entry.path().string() + ": " + error.what());
        }
    }
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
