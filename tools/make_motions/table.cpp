/*
 * Reads a table of motions line by line. Each line is split into its name, numbers, names and bare
 * words; a line that begins with a space adds a pose to the open motion, and any other line closes
 * that motion and begins a new one or an effect. Closing fills in the poses of a pattern, then
 * either stores the motion as a pattern itself or adds its copies to the table. Patterns and
 * effects can only refer to what stands above them.
 */
#include "table.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <fstream>
#include <numbers>
#include <sstream>
#include <stdexcept>

namespace make_motions {

namespace {

// The whole word has to be a number, so "12a" gives nothing.
std::optional<double> numberIn(const std::string& word) {
    double number = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    if (error != std::errc() || end != word.data() + word.size()) return std::nullopt;
    return number;
}

Line readLine(const std::string& text) {
    static const std::map<std::string, size_t> leastNumbers{
        {"at", 2},    {"scale", 1}, {"turn", 1},   {"alpha", 1},   {"box", 4},   {"point", 2},
        {"from", 1},  {"lasts", 1}, {"far", 1},    {"heading", 1}, {"reach", 1}, {"frames30", 1},
        {"later", 1}, {"aside", 1}, {"copies", 1}, {"spread", 1},  {"shrink", 1}};
    static const std::set<std::string> naming{"like", "shows", "as", "in"};
    static const std::set<std::string> alone{"->", "faster", "slower", "every", "add"};
    std::istringstream in(text);
    Line line;
    in >> line.name;
    std::string setting;
    for (std::string word; in >> word;) {
        // Numbers go to the last setting named. Any other kind of word ends that setting, so a
        // number after "faster" is refused as unknown.
        if (const auto number = numberIn(word); number && !setting.empty()) {
            line.numbers[setting].push_back(*number);
            continue;
        }
        setting.clear();
        if (leastNumbers.contains(word)) {
            // Makes an empty list at once, so that a setting with no numbers after it is found by
            // the check at the end.
            line.numbers[setting = word];
        } else if (naming.contains(word)) {
            if (!(in >> line.names[word])) wrong("a name is missing after " + word);
        } else if (alone.contains(word)) {
            line.words.insert(word);
        } else {
            wrong("unknown word " + word);
        }
    }
    // After this no list is empty, which Line::number relies on.
    for (const auto& [word, numbers] : line.numbers)
        if (numbers.size() < leastNumbers.at(word)) wrong("a number is missing after " + word);
    return line;
}

// Whatever a pose leaves out stays as it was in the pose before, so a line needs to name only what
// changes.
void addPose(const Line& line, std::vector<Pose>& poses) {
    const Pose before = poses.empty() ? Pose{} : poses.back();
    const auto frame = numberIn(line.name);
    // The first pose has to be at 0 and each later one at a higher whole frame, which the cutting
    // and retiming depend on.
    if (!frame || (poses.empty() ? *frame != 0 : int(*frame) <= before.frame))
        wrong("frames begin at 0 and grow");
    const Way way = line.words.contains("faster")   ? Way::faster
                    : line.words.contains("slower") ? Way::slower
                    : line.words.contains("->")     ? Way::straight
                                                    : Way::hold;
    poses.push_back({int(*frame), line.number("at", before.x), line.number("at", before.y, 1),
                     line.number("scale", before.scaleX), line.number("scale", before.scaleY, 1),
                     line.number("turn", before.turn), line.number("alpha", before.alpha), way});
}

// One of a motion's copies: turned, moved aside, shrunk and put off by its place among them.
Motion copyOf(Motion motion, int place) {
    const Line& head = motion.head;
    auto& poses = motion.poses;
    // Comes before the wait is added, so `lasts` covers the motion alone: with `lasts` 10 and
    // `from` 5 it ends at frame 15.
    if (head.numbers.contains("lasts")) poses = retimed(poses, int(head.number("lasts", 0)));
    const double heading = head.number("heading", 0) + place * head.number("spread", 0);
    const double angle = heading * std::numbers::pi / 180, far = head.number("far", 1);
    // With a `shrink` of 0.5, the first three copies have sizes 1, 0.5 and 0.25.
    const double size = std::pow(head.number("shrink", 1), place);
    // With `from` 4 and `later` 3, the copies begin at frames 4, 7 and 10.
    const int wait = int(head.number("from", 0) + place * head.number("later", 0));
    for (Pose& pose : poses) {
        const double x = pose.x * far, y = pose.y * far;
        // The way is stretched and turned first and moved aside last, so `aside` always runs along
        // x. With a heading of 90, the point 10, 0 goes to 0, 10.
        pose.x = x * std::cos(angle) - y * std::sin(angle) + place * head.number("aside", 0);
        pose.y = x * std::sin(angle) + y * std::cos(angle);
        pose.turn += heading;
        pose.scaleX *= size;
        pose.scaleY *= size;
        pose.alpha *= head.number("alpha", 1);
        pose.frame += wait;
    }
    // The shifted poses no longer begin at frame 0, so one is put there.
    if (wait > 0) {
        // A picture waits unseen; a card waits where it stands.
        Pose waiting = head.names.contains("shows") ? poses.front() : Pose{};
        waiting.frame = 0;
        waiting.way = Way::hold;
        if (head.names.contains("shows")) waiting.alpha = 0;
        poses.insert(poses.begin(), waiting);
    }
    return motion;
}

class TableReader {
  public:
    void read(const std::string& text) {
        const Line line = readLine(text);
        // The text is never empty here, since readTable passes over blank lines.
        if (text[0] == ' ') {
            if (!open_) wrong("a pose before any motion");
            return addPose(line, open_->poses);
        }
        // Has to come before a new effect is begun, because the closed motion goes to the last
        // effect in the table.
        close();
        if (line.name.ends_with('/'))
            beginEffect(line);
        else
            open_ = Motion{line, {}};
    }

    Table finish() {
        close();
        return std::move(table_);
    }

  private:
    void beginEffect(Line head) {
        head.name.pop_back();
        Effect effect{head, {}};
        // The layers and numbers, such as the reach, come from the model. The names stay those of
        // this line, so it can give another palette with `in`.
        if (const std::string model = head.text("like"); !model.empty()) {
            const auto found = std::ranges::find_if(
                table_.effects, [&](const Effect& other) { return other.head.name == model; });
            if (found == table_.effects.end()) wrong("there is no effect " + model + " above");
            effect.motions = found->motions;
            effect.head.numbers = found->head.numbers;
        }
        table_.effects.push_back(std::move(effect));
    }

    void close() {
        if (!open_) return;
        Motion motion = std::move(*open_);
        // Emptied before anything can throw or return, so no motion is closed twice.
        open_.reset();
        if (const std::string model = motion.head.text("like"); !model.empty()) {
            if (!patterns_.contains(model)) wrong("there is no pattern " + model + " above");
            // The pattern's poses replace any written under this heading, while the settings stay
            // the motion's own and are applied by copyOf.
            motion.poses = patterns_.at(model);
        }
        if (motion.poses.empty()) wrong(motion.head.name + " has no poses");
        // A pattern is kept under its name without the colon and isn't played itself.
        if (motion.head.name.ends_with(':')) {
            motion.head.name.pop_back();
            patterns_[motion.head.name] = motion.poses;
            return;
        }
        // Once an effect has begun, all further motions are its layers, so plain ones have to
        // stand above the first effect.
        auto& motions = table_.effects.empty() ? table_.motions : table_.effects.back().motions;
        for (int place = 0; place < int(motion.head.number("copies", 1)); ++place)
            motions.push_back(copyOf(motion, place));
    }

    Table table_;
    std::optional<Motion> open_;
    std::map<std::string, std::vector<Pose>> patterns_;
};

}  // namespace

void wrong(const std::string& what) {
    throw std::runtime_error(what);
}

double Line::number(const std::string& setting, double otherwise, size_t place) const {
    const auto found = numbers.find(setting);
    // A place past the end gives the last number, so "scale 2" answers 2 for both x and y.
    return found == numbers.end() ? otherwise : found->second[std::min(place, found->second.size() - 1)];
}

std::string Line::text(const std::string& setting, const std::string& otherwise) const {
    const auto found = names.find(setting);
    return found == names.end() ? otherwise : found->second;
}

// Frames 0, 10, 20 with a last frame of 10 become 0, 5, 10. A single pose is left alone, so the
// division by its frame 0 never happens.
std::vector<Pose> retimed(std::vector<Pose> poses, int lastFrame) {
    const int last = poses.back().frame;
    for (size_t i = 1; i < poses.size(); ++i) {
        const int frame = int(std::floor(double(poses[i].frame) * lastFrame / last + 0.5));
        // Keeps the frames growing when poses are crowded together: 0, 1, 2 squeezed to a last
        // frame of 1 stay 0, 1, 2, so the end may lie later than asked.
        poses[i].frame = std::max(frame, poses[i - 1].frame + 1);
    }
    return poses;
}

Table readTable(const std::filesystem::path& path) {
    std::ifstream in(path);
    TableReader reader;
    int number = 0;
    try {
        for (std::string text; std::getline(in, text);) {
            ++number;
            // Cuts off a remark; without a '#', find gives the largest size and the text keeps its
            // length.
            text.resize(std::min(text.size(), text.find('#')));
            if (text.find_first_not_of(" \t\r") != std::string::npos) reader.read(text);
        }
        return reader.finish();
    } catch (const std::exception& error) {
        // A motion is checked as a whole only when it is closed, so the number may be that of the
        // next heading or of the last line.
        wrong("line " + std::to_string(number) + ": " + error.what());
    }
}

}  // namespace make_motions
