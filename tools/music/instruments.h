#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <functional>
#include <map>
#include <numbers>
#include <random>
#include <string>
#include <vector>

// The orchestra of the game: every instrument is a formula that writes one note. Nothing is recorded.
namespace music {

inline constexpr double rate = 44100;
inline constexpr double turn = 2 * std::numbers::pi;

struct Tone {
    double frequency = 440;
    double seconds = 1;   // how long the player holds it; what rings, rings on
    double force = 1;     // 1 is a normal note, an accent is louder and brighter
    bool slide = false;   // comes from a whole tone below
    bool legato = false;  // follows another note without a breath
    uint32_t seed = 1;
};

struct Samples {
    std::vector<float> left, right;
    explicit Samples(double seconds) : left(size_t(seconds * rate)), right(left.size()) {}
    size_t size() const { return left.size(); }
    void add(size_t i, double value, double side = 0) {
        left[i] += float(value * (1 - side));
        right[i] += float(value * (1 + side));
    }
};

class Noise {
  public:
    explicit Noise(uint32_t seed) : engine_(seed) {}
    double operator()() { return double(engine_()) / 2147483648.0 - 1; }

  private:
    std::mt19937 engine_;
};

// A resonance: rings at a frequency, the longer the narrower it is.
class Resonance {
  public:
    Resonance(double frequency, double width) { tune(frequency, width); }
    void tune(double frequency, double width) {
        const double radius = std::exp(-std::numbers::pi * width / rate);
        a1_ = -2 * radius * std::cos(turn * frequency / rate);
        a2_ = radius * radius;
        gain_ = (1 - a2_) / 2;
    }
    double operator()(double in) {
        const double out = gain_ * (in - x2_) - a1_ * y1_ - a2_ * y2_;
        x2_ = x1_;
        x1_ = in;
        y2_ = y1_;
        y1_ = out;
        return out;
    }

  private:
    double a1_ = 0, a2_ = 0, gain_ = 0, x1_ = 0, x2_ = 0, y1_ = 0, y2_ = 0;
};

inline double fall(double time, double seconds) {  // to a thousandth within the given seconds
    return std::exp(-6.9 * time / seconds);
}
inline double smooth(double x) {
    x = std::clamp(x, 0.0, 1.0);
    return x * x * (3 - 2 * x);
}

struct String {
    double ring;       // seconds until a string of 220 Hz is silent
    double softness;   // 0 keeps the overtones, 0.5 loses them fastest
    double pluckedAt;  // as a fraction of the string; near the end sounds thin and bright
    double nail;       // share of noise in the pluck
    double body;       // how long the attack's knock on the wood is heard
};

// A plucked string after Karplus and Strong: a delay line as long as one wave, which loses a little each time
// round. Two of them, a hair apart, make the tone live.
inline Samples pluck(const Tone& tone, const String& string) {
    const double ring = string.ring * std::pow(220 / tone.frequency, 0.42);
    Samples out(std::min(ring * 1.1, 7.0));
    Noise noise(tone.seed);
    for (const int strand : {0, 1}) {
        const double frequency = tone.frequency * std::exp2((strand ? 0.9 : -0.9) / 1200);
        const double wave = rate / frequency;
        std::vector<double> line(size_t(wave * 1.25) + 8);
        const size_t size = line.size();

        // The string at rest, pulled aside at one point and let go.
        const auto length = size_t(wave);
        double before = 0, mean = 0;
        std::vector<double> pulled(length);
        const double bright = std::clamp(0.35 + 0.3 * tone.force, 0.2, 0.9);
        for (size_t i = 0; i < length; ++i) {
            const double at = double(i) / wave;
            const double shape = at < string.pluckedAt ? 1 - string.pluckedAt : -string.pluckedAt;
            before += bright * (shape * (1 - string.nail) + noise() * string.nail * 0.7 - before);
            pulled[i] = before;
            mean += before / double(length);
        }
        for (size_t i = 0; i < length; ++i) line[i] = pulled[i] - mean;

        const double loss = std::pow(10, -3 / (frequency * ring * (strand ? 1 : 0.6)));
        double last = 0;
        size_t write = length;
        for (size_t i = 0; i < out.size(); ++i) {
            const double time = double(i) / rate;
            double cents = 7 * tone.force * std::exp(-time / 0.04);  // a hard pluck starts sharp
            if (tone.slide) cents -= 200 * (1 - smooth((time - 0.05) / 0.13));
            if (tone.seconds > 0.7) cents += 9 * smooth((time - 0.35) / 0.5) * std::sin(turn * 5.1 * time);
            const double delay = wave * std::exp2(-cents / 1200) - string.softness;
            const double place = double(write) + double(size) - delay;
            const auto whole = size_t(place);
            const double part = place - double(whole);
            // Four points around the place: a straight line between two would dull the tone.
            const double a = line[(whole - 1) % size], b = line[whole % size], c = line[(whole + 1) % size],
                         d = line[(whole + 2) % size];
            const double value =
                -part * (part - 1) * (part - 2) / 6 * a + (part + 1) * (part - 1) * (part - 2) / 2 * b -
                (part + 1) * part * (part - 2) / 2 * c + (part + 1) * part * (part - 1) / 6 * d;
            const double next = loss * ((1 - string.softness) * value + string.softness * last);
            last = value;
            line[write % size] = next;
            write = write + 1 == size ? 0 : write + 1;
            const double nail = std::min(1.0, time / 0.0008);
            out.add(i, next * nail * 0.5 * tone.force, strand ? 0.25 : -0.25);
        }
    }
    // The knock of the nail, which the wooden body answers.
    Resonance low(190, 60), high(410, 90);
    for (size_t i = 0; i < std::min(out.size(), size_t(0.2 * rate)); ++i) {
        const double hit = i < 90 ? noise() * tone.force : 0;
        out.add(i, string.body * (low(hit) + 0.6 * high(hit)));
    }
    const size_t end = std::min(out.size(), size_t(0.05 * rate));
    for (size_t i = 0; i < end; ++i) {
        const double quieter = double(i) / double(end);
        out.left[out.size() - 1 - i] *= float(quieter);
        out.right[out.size() - 1 - i] *= float(quieter);
    }
    return out;
}

// Bamboo flute: few overtones, which grow with the breath, and the breath itself.
inline Samples flute(const Tone& tone) {
    const double attack = tone.legato ? 0.05 : 0.11, release = 0.14;
    Samples out(tone.seconds + release);
    Noise noise(tone.seed);
    Resonance breath(tone.frequency * 1.01, 90), air(tone.frequency * 3, 900);
    const double drift = noise() * 0.6;
    double phase = 0;
    for (size_t i = 0; i < out.size(); ++i) {
        const double time = double(i) / rate;
        const double level = smooth(time / attack) * (1 - smooth((time - tone.seconds) / release)) *
                             (0.86 + 0.14 * std::sin(std::min(time / tone.seconds, 1.0) * std::numbers::pi));
        const double trembling = smooth((time - 0.35) / 0.6);
        double cents = 13 * trembling * std::sin(turn * (4.8 + 0.2 * drift) * time + drift);
        cents -= (tone.slide ? 200 : tone.legato ? 0 : 22) * (1 - smooth(time / (tone.slide ? 0.16 : 0.09)));
        phase += turn * tone.frequency * std::exp2(cents / 1200) / rate;
        const double strength = level * (1 + 0.1 * trembling * std::sin(turn * 4.8 * time));
        const double voice = std::sin(phase) + 0.32 * strength * std::sin(2 * phase) +
                             0.16 * strength * strength * std::sin(3 * phase) +
                             0.05 * strength * strength * std::sin(4 * phase);
        const double wind = noise();
        const double chiff = tone.legato ? 0.2 : std::exp(-time / 0.05);
        out.add(i,
                tone.force * 0.4 *
                    (strength * voice + level * (0.35 * breath(wind) + (0.02 + 0.06 * chiff) * air(wind))));
    }
    return out;
}

// Many low voices far behind, never noticed until they stop.
inline Samples pad(const Tone& tone) {
    const double attack = std::min(1.6, tone.seconds * 0.4), release = 2.2;
    Samples out(tone.seconds + release);
    Noise noise(tone.seed);
    for (const double detuned : {-5.0, -1.5, 2.0, 5.5}) {
        const double frequency = tone.frequency * std::exp2(detuned / 1200);
        const double start = noise() * std::numbers::pi, wobble = 0.11 + 0.05 * noise();
        const double side = detuned / 8;
        double phase = start;
        for (size_t i = 0; i < out.size(); ++i) {
            const double time = double(i) / rate;
            phase += turn * frequency / rate;
            const double level = smooth(time / attack) * (1 - smooth((time - tone.seconds) / release));
            const double warmth = 0.5 + 0.25 * std::sin(turn * wobble * time + start);
            const double s = std::sin(phase), c2 = 2 * std::cos(phase);
            const double s2 = c2 * s, s3 = c2 * s2 - s, s4 = c2 * s3 - s2, s5 = c2 * s4 - s3;
            out.add(i,
                    tone.force * 0.1 * level * (s + warmth * (0.5 * s2 + 0.3 * s3 + 0.12 * s4 + 0.06 * s5)),
                    side);
        }
    }
    return out;
}

struct Mode {
    double ratio, level, seconds;
};

template <size_t count>
void ring(Samples& out, const Tone& tone, const std::array<Mode, count>& modes, double longer, double side) {
    for (const Mode& mode : modes) {
        const double frequency = tone.frequency * mode.ratio;
        if (frequency > 14000) continue;
        const double level = mode.level * (mode.ratio > 1 ? std::pow(tone.force, 0.7) : 1);
        for (size_t i = 0; i < out.size(); ++i) {
            const double time = double(i) / rate;
            const double now = fall(time, mode.seconds * longer);
            if (now < 1e-4) break;
            out.add(
                i, tone.force * level * now * std::min(1.0, time / 0.002) * std::sin(turn * frequency * time),
                side);
        }
    }
}

// A bronze bell of a chime: its lower tones agree, its upper ones are metal.
inline Samples bell(const Tone& tone) {
    static constexpr std::array<Mode, 7> modes{{{1, 0.5, 4.5},
                                                {1.0035, 0.3, 4.5},
                                                {2.002, 0.22, 2.8},
                                                {3.01, 0.12, 1.6},
                                                {4.17, 0.07, 0.9},
                                                {5.43, 0.04, 0.5},
                                                {6.79, 0.02, 0.3}}};
    const double longer = std::pow(440 / tone.frequency, 0.4);
    Samples out(std::min(7.0, 4.6 * longer));
    ring(out, tone, modes, longer, 0);
    return out;
}

// A big skin drum. Its pitch falls as the skin comes to rest.
inline Samples drum(const Tone& tone) {
    static constexpr std::array<Mode, 5> modes{
        {{1, 1, 1.35}, {1.59, 0.4, 0.7}, {2.14, 0.24, 0.42}, {2.65, 0.14, 0.22}, {3.6, 0.07, 0.12}}};
    Samples out(1.5);
    for (const Mode& mode : modes) {
        double phase = 0;
        for (size_t i = 0; i < out.size(); ++i) {
            const double time = double(i) / rate;
            const double bent = 1 + 0.32 * tone.force * std::exp(-time / 0.035);
            phase += turn * tone.frequency * mode.ratio * bent / rate;
            const double level = mode.level * (mode.ratio > 1 ? tone.force : 1);
            out.add(i, tone.force * 0.55 * level * fall(time, mode.seconds) * std::min(1.0, time / 0.0015) *
                           std::sin(phase));
        }
    }
    Noise noise(tone.seed);
    Resonance stick(620, 700);
    for (size_t i = 0; i < size_t(0.1 * rate); ++i)
        out.add(i, tone.force * tone.force * 0.5 * fall(double(i) / rate, 0.06) * stick(noise()));
    return out;
}

// A stick on a hollow piece of wood.
inline Samples wood(const Tone& tone) {
    static constexpr std::array<Mode, 4> modes{
        {{1, 0.6, 0.09}, {1.52, 0.3, 0.06}, {2.74, 0.22, 0.035}, {4.1, 0.1, 0.02}}};
    Samples out(0.16);
    ring(out, tone, modes, std::pow(800 / tone.frequency, 0.5), 0);
    Noise noise(tone.seed);
    Resonance tip(2600, 2200);
    for (size_t i = 0; i < size_t(0.012 * rate); ++i)
        out.add(i, tone.force * 0.25 * fall(double(i) / rate, 0.01) * tip(noise()));
    return out;
}

// Silk or paper drawn past the ear. With a slide it rises, without it sinks.
inline Samples silk(const Tone& tone) {
    Samples out(tone.seconds);
    Noise left(tone.seed), right(tone.seed + 1);
    Resonance a(tone.frequency, 500), b(tone.frequency, 500);
    for (size_t i = 0; i < out.size(); ++i) {
        const double at = double(i) / double(out.size());
        const double frequency = tone.frequency * std::exp2((tone.slide ? at : 1 - at) * 2.2);
        a.tune(frequency, frequency * 0.7);
        b.tune(frequency * 1.06, frequency * 0.7);
        const double peak = tone.slide ? 0.6 : 0.3;  // where it is loudest
        const double level = at < peak ? smooth(at / peak) : smooth((1 - at) / (1 - peak));
        out.left[i] += float(tone.force * 0.8 * level * a(left()));
        out.right[i] += float(tone.force * 0.8 * level * b(right()));
    }
    return out;
}

// A small pair of cymbals, struck softly.
inline Samples cymbal(const Tone& tone) {
    Samples out(1.8);
    Noise left(tone.seed), right(tone.seed + 1);
    Resonance a(4300, 2600), b(4700, 2600), c(7600, 3500), d(7900, 3500);
    for (size_t i = 0; i < out.size(); ++i) {
        const double time = double(i) / rate;
        const double level =
            tone.force * 0.35 * std::min(1.0, time / 0.006) * (fall(time, 1.7) * 0.5 + fall(time, 0.25));
        const double l = left(), r = right();
        out.left[i] += float(level * (a(l) + 0.6 * c(l)));
        out.right[i] += float(level * (b(r) + 0.6 * d(r)));
    }
    return out;
}

// Blade on blade: tones that don't agree, and the scrape before them.
inline Samples steel(const Tone& tone) {
    static constexpr std::array<Mode, 6> modes{{{1, 0.25, 0.5},
                                                {1.47, 0.22, 0.42},
                                                {2.09, 0.2, 0.5},
                                                {2.56, 0.16, 0.3},
                                                {3.39, 0.12, 0.24},
                                                {4.71, 0.08, 0.16}}};
    Samples out(0.6);
    ring(out, tone, modes, 1, 0);
    Noise noise(tone.seed);
    Resonance scrape(tone.frequency * 3, 4000);
    for (size_t i = 0; i < out.size(); ++i)
        out.add(i, tone.force * 0.8 * fall(double(i) / rate, 0.14) * scrape(noise()));
    return out;
}

// Fire, thunder and falling rock: a burst of noise that sinks to the tone and crackles as it dies.
inline Samples blast(const Tone& tone) {
    Samples out(tone.seconds);
    for (const int side : {-1, 1}) {
        Noise noise(tone.seed + uint32_t(side + 1));
        Resonance rumble(tone.frequency, 100), crackle(2400, 2600);
        double snap = 0;
        for (size_t i = 0; i < out.size(); ++i) {
            const double time = double(i) / rate;
            const double frequency = tone.frequency * (1 + 9 * std::exp(-time / 0.07));
            rumble.tune(frequency, frequency * 1.4);
            snap = noise() > 0.998 ? noise() : snap * 0.985;
            const double level = std::min(1.0, time / 0.004) * fall(time, tone.seconds * 1.5) *
                                 smooth((tone.seconds - time) / 0.1);
            const double body = std::sqrt(2000 / frequency) * rumble(noise());
            out.add(i, tone.force * 0.5 * level * std::tanh(1.5 * body + 2 * snap * crackle(noise())),
                    0.6 * side);
        }
    }
    return out;
}

// A big animal: a rough voice through a mouth that opens and shuts.
inline Samples roar(const Tone& tone) {
    Samples out(tone.seconds);
    Noise noise(tone.seed);
    Resonance throat(400, 200), mouth(1000, 300);
    double phase = 0;
    for (size_t i = 0; i < out.size(); ++i) {
        const double at = double(i) / double(out.size());
        const double open = smooth(at / 0.25) * smooth((1 - at) / 0.7);
        phase += tone.frequency * (0.75 + 0.4 * open + 0.5 * noise()) / rate;
        throat.tune(300 + 380 * open, 220);
        mouth.tune(800 + 500 * open, 380);
        const double rattle = 0.65 + 0.35 * std::sin(turn * 29 * double(i) / rate);
        const double voice = rattle * (2 * (phase - std::floor(phase)) - 1 + 0.9 * noise());
        out.add(i, tone.force * open * (throat(voice) + 0.7 * mouth(voice)));
    }
    return out;
}

using Instrument = std::function<Samples(const Tone&)>;

inline const std::map<std::string, Instrument>& orchestra() {
    const auto strings = [](String string) {
        return [string](const Tone& tone) { return pluck(tone, string); };
    };
    static const std::map<std::string, Instrument> players{
        {"guzheng", strings({6.0, 0.2, 0.16, 0.2, 0.5})},
        {"pipa", strings({2.6, 0.16, 0.11, 0.3, 0.8})},
        {"guqin", strings({6.5, 0.42, 0.30, 0.10, 0.7})},
        {"flute", flute},
        {"pad", pad},
        {"bell", bell},
        {"drum", drum},
        {"wood", wood},
        {"silk", silk},
        {"cymbal", cymbal},
        {"steel", steel},
        {"blast", blast},
        {"roar", roar},
    };
    return players;
}

}  // namespace music
