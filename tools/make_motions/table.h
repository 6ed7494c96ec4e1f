#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace make_motions {

// One line of a table: its first word, what follows each setting, and the words that stand alone.
struct Line {
    std::string name;
    std::map<std::string, std::vector<double>> numbers;
    std::map<std::string, std::string> names;
    std::set<std::string> words;

    // "scale 2" is "scale 2 2".
    double number(const std::string& setting, double otherwise, size_t place = 0) const;
    std::string text(const std::string& setting, const std::string& otherwise = "") const;
};

// How a pose leads to the next.
enum class Way { hold, straight, faster, slower };

struct Pose {
    int frame = 0;
    double x = 0, y = 0, scaleX = 1, scaleY = 1, turn = 0, alpha = 1;
    Way way = Way::hold;
};

struct Motion {
    Line head;  // its name is the file's, without the ending
    std::vector<Pose> poses;
};

// The folder of a skill effect, whose layers are listed from back to front.
struct Effect {
    Line head;
    std::vector<Motion> motions;
};

struct Table {
    std::vector<Motion> motions;
    std::vector<Effect> effects;
};

// Patterns and copies are written out. Throws at the first line that makes no sense.
Table readTable(const std::filesystem::path& path);

// The poses drawn out or pressed together so that the last stands at this frame, but never two at one frame.
std::vector<Pose> retimed(std::vector<Pose> poses, int lastFrame);

[[noreturn]] void wrong(const std::string& what);

}  // namespace make_motions
