// Makes the motion files that the game plays from the tables of content/motions:
// make_motions content/motions art_assets/action
//
// NAME.motions becomes the folder NAME, drawn for 60 frames a second, and its twin NAME_30. The table's
// language is explained in content/motions/README.md.
#include <algorithm>
#include <charconv>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <optional>
#include <set>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

namespace {

namespace fs = std::filesystem;

// The numbers of one line by the word before them, and the words that stand alone.
struct Line {
    std::string name;
    std::map<std::string, std::vector<double>> numbers;
    std::set<std::string> words;

    std::optional<double> number(const std::string& word, size_t place = 0) const {
        const auto found = numbers.find(word);
        if (found == numbers.end()) return std::nullopt;
        // "scale 2" is "scale 2 2".
        return found->second[std::min(place, found->second.size() - 1)];
    }
};

struct Motion {
    Line source;
    std::vector<Line> keys;
};

[[noreturn]] void wrong(const std::string& what) {
    throw std::runtime_error(what);
}

int frameOf(const Line& key) {
    size_t read = 0;
    const int frame = std::stoi(key.name, &read);
    if (read != key.name.size()) wrong("no frame number: " + key.name);
    return frame;
}

std::optional<double> numberIn(const std::string& word) {
    double number = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    if (error != std::errc() || end != word.data() + word.size()) return std::nullopt;
    return number;
}

Line readLine(const std::string& text) {
    static const std::map<std::string, size_t> settings{{"at", 2},    {"scale", 1},   {"turn", 1},
                                                        {"turns", 1}, {"alpha", 1},   {"box", 4},
                                                        {"point", 2}, {"frames30", 1}};
    static const std::set<std::string> alone{"->",  "cw",       "ccw",    "still", "every",
                                             "add", "multiply", "screen", "normal"};
    std::istringstream in(text);
    Line line;
    in >> line.name;
    std::string setting;
    for (std::string word; in >> word;) {
        if (const auto number = numberIn(word); number && !setting.empty()) {
            line.numbers[setting].push_back(*number);
        } else if (settings.contains(word)) {
            setting = word;
            line.numbers[setting];
        } else if (alone.contains(word)) {
            setting.clear();
            line.words.insert(word);
        } else {
            wrong("unknown word " + word + " in: " + text);
        }
    }
    for (const auto& [word, numbers] : line.numbers)
        if (numbers.size() < settings.at(word)) wrong("a number is missing after " + word + " in: " + text);
    return line;
}

std::vector<Motion> read(std::istream& in) {
    std::vector<Motion> motions;
    for (std::string text; std::getline(in, text);) {
        text.resize(std::min(text.size(), text.find('#')));
        if (text.find_first_not_of(" \t\r") == std::string::npos) continue;
        if (text[0] != ' ') {
            motions.push_back({readLine(text), {}});
        } else {
            if (motions.empty()) wrong("a pose before any motion: " + text);
            auto& keys = motions.back().keys;
            keys.push_back(readLine(text));
            const int frame = frameOf(keys.back());
            if (keys.size() == 1 ? frame != 0 : frame <= frameOf(keys[keys.size() - 2]))
                wrong("frames begin at 0 and grow: " + text);
        }
    }
    return motions;
}

// The frames at which the poses of the 30-frame twin stand: half as far apart, but never together.
std::vector<int> retimed(const Motion& motion) {
    const int last = frameOf(motion.keys.back());
    const int last30 = int(motion.source.number("frames30").value_or((last + 1) / 2 + 1)) - 1;
    std::vector<int> frames;
    for (const Line& key : motion.keys) {
        const int frame = last ? int(std::floor(double(frameOf(key)) * last30 / last + 0.5)) : 0;
        frames.push_back(frames.empty() ? frame : std::max(frame, frames.back() + 1));
    }
    return frames;
}

struct Attributes {
    std::ostream& out;
    void operator()(const char* name, double value) const { out << ' ' << name << "=\"" << value << '"'; }
    void operator()(const char* name, const std::optional<double>& value) const {
        if (value) (*this)(name, *value);
    }
    void operator()(const char* name, const std::string& value) const {
        out << ' ' << name << "=\"" << value << '"';
    }
};

void write(const Motion& motion, const std::vector<int>& frames, int rate, std::ostream& out) {
    const Attributes attribute{out};
    const Line& source = motion.source;
    out << "<Motion duration=\"" << frames.back() + 1
        << "\" xmlns=\"motion\" xmlns:geom=\"geometry\" xmlns:filters=\"filters\">\n<source>\n<Source "
           "frameRate=\""
        << rate << '"';
    attribute("x", source.number("at").value_or(0));
    attribute("y", source.number("at", 1).value_or(0));
    attribute("scaleX", source.number("scale").value_or(1));
    attribute("scaleY", source.number("scale", 1).value_or(1));
    attribute("rotation", source.number("turn").value_or(0));
    out << ">\n<dimensions><geom:Rectangle";
    attribute("left", source.number("box").value_or(0));
    attribute("top", source.number("box", 1).value_or(0));
    attribute("width", source.number("box", 2).value_or(0));
    attribute("height", source.number("box", 3).value_or(0));
    out << "/></dimensions>\n<transformationPoint><geom:Point";
    attribute("x", source.number("point").value_or(0.5));
    attribute("y", source.number("point", 1).value_or(0.5));
    out << "/></transformationPoint>\n</Source>\n</source>\n";

    double alpha = 1;
    for (size_t i = 0; i < motion.keys.size(); ++i) {
        const Line& key = motion.keys[i];
        alpha = key.number("alpha").value_or(alpha);
        out << "<Keyframe";
        attribute("index", double(frames[i]));
        if (key.words.contains("->")) attribute("tweenSnap", "true");
        attribute("x", key.number("at"));
        attribute("y", key.number("at", 1));
        attribute("scaleX", key.number("scale"));
        attribute("scaleY", key.number("scale", 1));
        attribute("rotation", key.number("turn"));
        for (const std::string& word : key.words) {
            if (word == "->") continue;
            const bool turning = word == "cw" || word == "ccw" || word == "still";
            attribute(turning ? "rotateDirection" : "blendMode", word == "still" ? "none" : word);
        }
        attribute("rotateTimes", key.number("turns"));
        out << '>';
        // The opacity is the one value that a pose doesn't take over from the pose before.
        if (alpha != 1) {
            out << "<color><Color";
            attribute("alphaMultiplier", alpha);
            out << "/></color>";
        }
        if (key.words.contains("->")) out << "<tweens><SimpleEase ease=\"0\"/></tweens>";
        out << "</Keyframe>\n";
    }
    out << "</Motion>\n";
}

void save(const Motion& motion, const std::vector<int>& frames, int rate, const fs::path& folder) {
    const fs::path path = folder / (motion.source.name + ".xml");
    fs::create_directories(path.parent_path());
    std::ofstream out(path);
    write(motion, frames, rate, out);
    if (!out.flush()) wrong("cannot write " + path.string());
}

// A way that code leads something along, by choosing a pose: each frame gets one, in a straight line from
// each written pose to the next. Those give the same settings.
Motion everyFrame(const Motion& motion) {
    Motion way{motion.source, {}};
    for (size_t i = 0; i + 1 < motion.keys.size(); ++i) {
        const Line &from = motion.keys[i], &to = motion.keys[i + 1];
        const int first = frameOf(from), last = frameOf(to);
        for (int frame = first; frame < last; ++frame) {
            Line pose{std::to_string(frame), from.numbers, {}};
            for (auto& [word, numbers] : pose.numbers) {
                for (size_t place = 0; place < numbers.size(); ++place) {
                    const double end = to.number(word, place).value_or(numbers[place]);
                    numbers[place] += (end - numbers[place]) * (frame - first) / (last - first);
                }
            }
            way.keys.push_back(std::move(pose));
        }
    }
    way.keys.push_back(motion.keys.back());
    return way;
}

void make(const fs::path& table, const fs::path& folder) {
    std::ifstream in(table);
    const std::string name = table.stem().string();
    for (Motion motion : read(in)) {
        if (motion.keys.empty()) wrong(motion.source.name + " has no poses");
        if (motion.source.words.contains("every")) motion = everyFrame(motion);
        std::vector<int> frames;
        for (const Line& key : motion.keys) frames.push_back(frameOf(key));
        save(motion, frames, 60, folder / name);
        // Screens always run at 60 frames a second; only battles may be slowed down.
        if (name != "ui") save(motion, retimed(motion), 30, folder / (name + "_30"));
    }
}

}  // namespace

int main(int count, char** arguments) try {
    if (count != 3) wrong("usage: make_motions tables folder");
    for (const auto& entry : fs::directory_iterator(arguments[1])) {
        if (entry.path().extension() != ".motions") continue;
        try {
            make(entry.path(), arguments[2]);
        } catch (const std::exception& error) {
            wrong(entry.path().string() + ": " + error.what());
        }
    }
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
