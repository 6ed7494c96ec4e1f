// Plays a score of content/music into a WAV file: make_music bg.score bg.wav
//
// A score is text. Its head sets the piece, then each voice has an instrument and its notes; README.md there
// explains the writing. Whatever rings over the end of a looping piece sounds at its beginning, so the seam
// can't be heard.
#include <cctype>
#include <cstring>
#include <fstream>
#include <iostream>
#include <map>
#include <sstream>
#include <stdexcept>

#include "music/instruments.h"
#include "music/room.h"

namespace {

using music::rate;

struct Note {
    double start = 0, length = 0;  // in beats
    std::vector<double> pitches;   // MIDI numbers; a chord is strummed upwards
    double force = 1;
    bool slide = false, rolled = false;
};

struct Voice {
    std::string instrument;
    // level is in decibels, where 0 changes nothing; side runs from -1, left, to 1, right; step is
    // how many beats one word lasts.
    double level = 0, side = 0, wet = 1, step = 1;
    std::vector<std::string> words;
};

struct Score {
    // tempo is in beats a minute, loudness in LUFS, transpose in semitones. beats stays 0 until
    // the score sets it, and render refuses to go on without it.
    double tempo = 60, beats = 0, room = 2, wet = 0.25, loose = 1, loudness = -20, transpose = 0;
    double begins = 0;  // a looping piece may be heard from any of its beats on
    bool loops = false;
    std::map<std::string, std::vector<std::string>> phrases;
    std::vector<Voice> voices;
};

[[noreturn]] void wrong(const std::string& what) {
    throw std::runtime_error(what);
}

// Stores the number that follows name through the pointer listed for it. Head lines and voice
// lines bring their own lists, so a new setting needs only a field and an entry there.
void set(const std::string& name, std::istream& words, const std::map<std::string_view, double*>& settings) {
    const auto setting = settings.find(name);
    if (setting == settings.end()) wrong("unknown word: " + name);
    if (!(words >> *setting->second)) wrong("no number after " + name);
}

Score read(std::istream& in) {
    Score score;
    // The phrase or voice opened last, which indented lines add to. A new voice can move the
    // earlier ones in memory, so this pointer has to be set anew before it is used again, as the
    // voice branch does.
    std::vector<std::string>* notes = nullptr;
    std::string line;
    while (std::getline(in, line)) {
        std::istringstream words(line.substr(0, line.find('#')));
        std::string word;
        if (!(words >> word)) continue;
        // Indentation decides: a line that starts with white space holds notes, so settings,
        // phrases and voices must start at the very edge.
        if (std::isspace(static_cast<unsigned char>(line[0]))) {
            if (!notes) wrong("notes before any voice: " + line);
            do notes->push_back(word);
            while (words >> word);
        } else if (word == "phrase") {
            words >> word;
            // A phrase name that comes up twice adds to the same phrase instead of replacing it.
            notes = &score.phrases[word];
            while (words >> word) notes->push_back(word);
        } else if (word == "voice") {
            Voice& voice = score.voices.emplace_back();
            words >> voice.instrument;
            while (words >> word)
                set(word, words,
                    {{"level", &voice.level},
                     {"side", &voice.side},
                     {"wet", &voice.wet},
                     {"step", &voice.step}});
            notes = &voice.words;
        } else if (word == "loops") {
            score.loops = true;
        } else {
            set(word, words,
                {{"tempo", &score.tempo},
                 {"beats", &score.beats},
                 {"begins", &score.begins},
                 {"loudness", &score.loudness},
                 {"transpose", &score.transpose},
                 {"room", &score.room},
                 {"wet", &score.wet},
                 {"loose", &score.loose}});
        }
    }
    return score;
}

// "C4" is 60.
double pitchOf(std::string_view name) {
    // A letter's place in this string is its distance from C in semitones, the blanks standing for
    // the black keys: F is at 5, A at 9. So A4 gives 12 * 5 + 9 = 69, the pitch that perform tunes
    // to 440 Hz.
    static constexpr std::string_view letters = "C D EF G A B";
    const size_t letter = letters.find(name[0]);
    if (letter == std::string_view::npos || name.size() < 2) wrong("no note: " + std::string(name));
    const bool sharp = name[1] == '#';
    const char octave = name.back();
    if (!std::isdigit(static_cast<unsigned char>(octave))) wrong("no octave: " + std::string(name));
    return 12.0 * (octave - '0' + 1) + double(letter) + sharp;
}

// Turns a voice's words into notes: phrases are opened, groups in brackets share one step.
class Reader {
  public:
    // All the reading happens here, so notes and beats() are complete as soon as the object
    // exists.
    Reader(const Score& score, const Voice& voice) : score_(score), step_(voice.step) { play(voice.words); }
    std::vector<Note> notes;
    double beats() const { return at_; }

  private:
    // Calls itself for groups and phrases. They all move the same at_, so whatever is nested
    // carries on where the words before it stopped.
    void play(const std::vector<std::string>& words) {
        for (size_t i = 0; i < words.size(); ++i) {
            std::string word = words[i];
            if (word == "|") continue;
            if (word == "(") {
                size_t end = i + 1;
                while (end < words.size() && words[end] != ")") ++end;
                const double whole = step_;
                // The words in the brackets share the present step evenly: with a step of 1, "( C4
                // D4 E4 )" gives each a third. The old step must come back afterwards, or the rest
                // of the voice would run too fast.
                step_ = whole / double(end - i - 1);
                play({words.begin() + long(i) + 1, words.begin() + long(end)});
                step_ = whole;
                i = end;
            } else if (std::islower(static_cast<unsigned char>(word[0]))) {
                // A small first letter means a phrase, and "a*3" plays phrase a three times.
                // Phrases are looked up only after the whole score is read, so they may stand
                // below the voices that use them.
                const size_t star = word.find('*');
                const int times = star == std::string::npos ? 1 : std::stoi(word.substr(star + 1));
                const auto phrase = score_.phrases.find(word.substr(0, star));
                if (phrase == score_.phrases.end()) wrong("no phrase " + word);
                for (int n = 0; n < times; ++n) play(phrase->second);
            } else {
                note(word);
                // Rests and holds take up a step just as notes do; note() itself never moves the
                // time.
                at_ += step_;
            }
        }
    }

    void note(const std::string& word) {
        if (word == ".") return;
        // Lengthens the latest note by the step in force now: with a step of 1, "C4 - -" lasts
        // three beats. Before the first note it does nothing but pass time.
        if (word == "-") {
            if (!notes.empty()) notes.back().length += step_;
            return;
        }
        Note note{at_, step_};
        size_t end = word.size();
        // Marks are taken off the end in whatever order they stand, and they add up: "C4!!" has a
        // force of 1.35 * 1.35, about 1.82. They go before the chord is split, so they hold for
        // all of its pitches.
        for (; end > 0 && std::strchr("!?<~", word[end - 1]); --end) {
            if (word[end - 1] == '!') note.force *= 1.35;
            if (word[end - 1] == '?') note.force *= 0.6;
            if (word[end - 1] == '<') note.slide = true;
            if (word[end - 1] == '~') note.rolled = true;
        }
        std::istringstream names(word.substr(0, end));
        for (std::string name; std::getline(names, name, '+');)
            note.pitches.push_back(pitchOf(name) + score_.transpose);
        notes.push_back(note);
    }

    const Score& score_;
    double step_, at_ = 0;
};

// The whole piece, dry and on its way to the walls.
struct Mix {
    explicit Mix(size_t size) : left(size), right(size), wetLeft(size), wetRight(size) {}
    std::vector<double> left, right, wetLeft, wetRight;

    void add(const music::Samples& note, double start, double level, double side, double wet, bool loops) {
        // Turns side into a quarter circle, so that the power of both ears together is the same
        // wherever the note stands. The root of 2 makes the middle leave both ears at exactly
        // level.
        const double angle = (side + 1) * std::numbers::pi / 4;
        const double toLeft = level * std::cos(angle) * std::numbers::sqrt2,
                     toRight = level * std::sin(angle) * std::numbers::sqrt2;
        auto at = long(std::lround(start * rate));
        const auto size = long(left.size());
        for (size_t i = 0; i < note.size(); ++i, ++at) {
            if (!loops && at >= size) return;
            // The remainder of a negative number is negative in C++, hence the second step: in a
            // loop of 100 samples, -3 becomes 97, and 102 becomes 2.
            const auto place = size_t((at % size + size) % size);
            const double l = note.left[i] * toLeft, r = note.right[i] * toRight;
            left[place] += l;
            right[place] += r;
            wetLeft[place] += wet * l;
            wetRight[place] += wet * r;
        }
    }
};

// Plays one voice into the mix. The chance comes from the seed alone, so the same score gives the
// same music each time.
void perform(const Score& score, const Voice& voice, uint32_t seed, Mix& mix) {
    const auto player = music::orchestra().find(voice.instrument);
    if (player == music::orchestra().end()) wrong("no instrument " + voice.instrument);
    const Reader part(score, voice);
    const double missing = score.beats - part.beats();
    // A voice may stop early in a piece that ends, but in a looping one it must fill the beats
    // exactly. The small tolerance is for the rounding of steps such as thirds.
    if (missing < -1e-6 || (score.loops && missing > 1e-6))
        wrong(voice.instrument + " plays " + std::to_string(part.beats()) + " beats");
    const double beat = 60 / score.tempo;
    music::Noise chance(seed);
    double lastEnd = -1;
    for (const Note& note : part.notes) {
        const double level = std::pow(10, voice.level / 20);
        // A roll is one string struck again and again, swelling a little.
        const int strokes = note.rolled ? std::max(2, int(std::lround(note.length * beat * 11))) : 1;
        for (int stroke = 0; stroke < strokes; ++stroke) {
            double strum = 0;
            for (const double pitch : note.pitches) {
                music::Tone tone;
                tone.frequency = 440 * std::exp2((pitch - 69) / 12);
                tone.seconds = note.length * beat / strokes;
                tone.force = note.force * (1 + 0.1 * score.loose * chance());
                // Half a sine wave over the strokes, with every other one a little stronger: of 11
                // strokes the first gets about 0.62 of the force, the sixth 0.80.
                if (note.rolled)
                    tone.force *= 0.45 + 0.35 * std::sin(std::numbers::pi * (stroke + 1) / (strokes + 1)) +
                                  (stroke % 2 ? 0 : 0.08);
                tone.slide = note.slide && stroke == 0;
                // True if the note before ended just where this one starts; a rest between them
                // breaks it. lastEnd starts at -1 so that a note on beat 0 doesn't count as
                // following.
                tone.legato = std::abs(lastEnd - note.start) < 1e-6;
                // Gives each tone its own noise, so repeated notes aren't exact copies. The
                // unsigned product simply wraps around.
                tone.seed = seed = seed * 1664525u + 1013904223u;
                const double late = 0.007 * score.loose * chance() + strum;
                // Spreads the pitches like strings before the player: an octave higher stands
                // about 0.1 further right.
                const double side = std::clamp(voice.side + (pitch - 64) * 0.008, -0.9, 0.9);
                mix.add(player->second(tone),
                        (note.start - score.begins) * beat + late + tone.seconds * stroke, level, side,
                        voice.wet, score.loops);
                strum += 0.035;
            }
        }
        lastEnd = note.start + note.length;
    }
}

// How loud people find it, in LUFS: treble counts more than bass, and pauses don't count (ITU-R BS.1770).
// What is shorter than the ear's 0.4 seconds counts as that much quieter.
double loudnessOf(const std::vector<float>& samples) {
    struct Filter {
        double b0, b1, b2, a1, a2, x1 = 0, x2 = 0, y1 = 0, y2 = 0;
        double operator()(double x) {
            const double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
            x2 = x1, x1 = x, y2 = y1, y1 = y;
            return y;
        }
    };
    // Filter coefficients belong to one sample rate, so a change of music::rate needs new ones
    // here.
    const Filter head{1.5308412300, -2.6509799951, 1.1690790799, -1.6636551132, 0.7125954280};
    const Filter body{1, -2, 1, -1.9891696736, 0.9891990357};
    // Each ear needs filters of its own, as they remember earlier samples and the two ears
    // alternate in the input.
    Filter heads[2]{head, head}, bodies[2]{body, body};
    constexpr size_t tenth = size_t(rate / 10);
    std::vector<double> energy(std::max<size_t>(4, samples.size() / 2 / tenth + 1));
    for (size_t i = 0; i < samples.size(); ++i) {
        const double value = bodies[i % 2](heads[i % 2](samples[i]));
        // Divided by the length of four tenths, so that four neighbours add up to the mean power
        // of a 0.4 second block. Blocks start at each tenth and overlap.
        energy[i / 2 / tenth] += value * value / double(tenth * 4);
    }
    const auto mean = [&](double quietest) {
        double sum = 0;
        int blocks = 0;
        for (size_t i = 3; i < energy.size(); ++i) {
            const double block = energy[i - 3] + energy[i - 2] + energy[i - 1] + energy[i];
            if (block > quietest) sum += block, ++blocks;
        }
        return blocks ? sum / blocks : 1e-9;
    };
    // The inner mean skips near silence; the outer one then also drops blocks more than 10 dB
    // below that mean. Total silence yields 1e-9 and not 0, which keeps the logarithm finite.
    return -0.691 + 10 * std::log10(mean(mean(1e-7) / 10));
}

// 24 bits a sample.
void write(std::ostream& out, const std::vector<float>& samples) {
    // WAV wants the lowest byte first, whatever the machine's own order.
    const auto number = [&](uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i) out.put(char(value >> 8 * i));
    };
    const auto size = uint32_t(samples.size() * 3);
    out << "RIFF";
    number(36 + size, 4);
    out << "WAVEfmt ";
    number(16, 4);
    number(1, 2);
    number(2, 2);
    number(uint32_t(rate), 4);
    number(uint32_t(rate) * 6, 4);
    number(6, 2);
    number(24, 2);
    out << "data";
    number(size, 4);
    // Going through a signed integer keeps negative samples right: their lowest three bytes are
    // the 24 bit value.
    for (const float sample : samples) number(uint32_t(int32_t(std::lround(sample * 8388607.0F))), 3);
}

std::vector<float> render(const Score& score) {
    if (score.beats <= 0) wrong("the score says no number of beats");
    if (score.begins != 0 && !score.loops) wrong("only a looping piece begins at another beat");
    Mix mix(size_t(std::lround(score.beats * 60 / score.tempo * rate)));
    uint32_t seed = 7;
    for (const Voice& voice : score.voices) perform(score, voice, seed += 1000, mix);

    const size_t size = mix.left.size();
    const double fade = std::min(0.4 * rate, 0.25 * double(size));
    std::vector<float> out(size * 2);
    music::Room room(score.room, rate);
    // Like the room, this carries over from one pass to the next, so the loop's start continues
    // from its end. The second pass overwrites what the first wrote.
    double low[2] = {0, 0};
    // A looping piece is heard twice, so that the room is full of its end when it begins.
    for (int pass = score.loops ? 0 : 1; pass < 2; ++pass) {
        for (size_t i = 0; i < size; ++i) {
            const auto echo = room(mix.wetLeft[i], mix.wetRight[i]);
            const double ears[2] = {mix.left[i] + score.wet * echo[0], mix.right[i] + score.wet * echo[1]};
            for (int ear = 0; ear < 2; ++ear) {
                low[ear] += 0.004 * (ears[ear] - low[ear]);  // below 28 Hz nothing is heard, only lost
                double value = ears[ear] - low[ear];
                if (!score.loops) value *= std::min(1.0, double(size - 1 - i) / fade);
                out[i * 2 + size_t(ear)] = float(value);
            }
        }
    }

    // Decibels to a factor: a piece measured at -26 that should be at -20 is made about twice as
    // loud.
    const double gain = std::pow(10, (score.loudness - loudnessOf(out)) / 20);
    for (float& value : out) {
        value *= float(gain);
        // Stops rather than clip or squash the peaks; a lower loudness in the score gets past
        // this.
        if (std::abs(value) > 0.85) wrong("too loud for its peaks");
    }
    return out;
}

}  // namespace

int main(int count, char** arguments) try {
    if (count != 3) wrong("usage: make_music piece.score piece.wav");
    std::ifstream in(arguments[1]);
    if (!in) wrong("cannot read the score");
    const auto samples = render(read(in));
    // Opened only once the music is finished, so a faulty score leaves an earlier WAV file
    // untouched.
    std::ofstream out(arguments[2], std::ios::binary);
    write(out, samples);
    // Also catches a file that couldn't be opened, since the stream stays failed from then on.
    if (!out.flush()) wrong("cannot write the sound");
} catch (const std::exception& error) {
    std::cerr << (count > 1 ? arguments[1] : "make_music") << ": " << error.what() << '\n';
    return 1;
}
