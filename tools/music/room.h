/*
 * Adds reverberation to a stereo signal, one sample for each ear per call. The inputs are first
 * blurred by two scatterers each, then the eight echoes are read, dulled, weakened and written
 * back, mixed with each other and the new sound. Buffers and positions carry over between calls,
 * so a Room serves one continuous signal.
 */
#pragma once

#include <array>
#include <cmath>
#include <vector>

// The tent that the orchestra plays in: eight echoes that feed each other and lose their treble on the way.
namespace music {

class Room {
  public:
    Room(double seconds, double rate) {
        for (size_t i = 0; i < lines_.size(); ++i) {
            lines_[i].resize(lengths[i]);
            // Apart from the damping, an echo falls to a thousandth after the given seconds. For 2
            // seconds at 44100, the line of 1123 samples keeps 10^(-3369/88200), about 0.916, on
            // each pass.
            gains_[i] = std::pow(10, -3 * double(lengths[i]) / (seconds * rate));
        }
        for (size_t i = 0; i < spread_.size(); ++i) spread_[i].resize(spreads[i]);
    }

    // Takes one sample for each ear and gives back what the walls return.
    std::array<double, 2> operator()(double left, double right) {
        left = scatter(0, scatter(1, left));
        right = scatter(2, scatter(3, right));
        std::array<double, 8> out;
        double sum = 0;
        for (size_t i = 0; i < 8; ++i) {
            damped_[i] += 0.42 * (lines_[i][at_[i]] - damped_[i]);
            out[i] = damped_[i] * gains_[i];
            sum += out[i];
        }
        for (size_t i = 0; i < 8; ++i) {
            // Taking off 2/8 of the sum mixes eight lines without changing their energy; with
            // another number of lines the 4 must change too.
            lines_[i][at_[i]] = out[i] - sum / 4 + (i % 2 ? right : left);
            at_[i] = (at_[i] + 1) % lines_[i].size();
        }
        return {(out[0] - out[2] + out[4] - out[6]) / 2, (out[1] - out[3] + out[5] - out[7]) / 2};
    }

  private:
    static constexpr std::array<size_t, 8> lengths{1123, 1301, 1511, 1699, 1931, 2179, 2411, 2689};
    static constexpr std::array<size_t, 4> spreads{241, 557, 263, 601};

    // Smears a sound in time but leaves all pitches equally loud: a lone 1 returns -0.6 at once
    // and 0.64 one round later.
    double scatter(size_t which, double in) {
        auto& line = spread_[which];
        size_t& at = spreadAt_[which];
        const double old = line[at], fed = in + 0.6 * old;
        line[at] = fed;
        at = (at + 1) % line.size();
        return old - 0.6 * fed;
    }

    std::array<std::vector<double>, 8> lines_;
    std::array<double, 8> gains_{}, damped_{};
    std::array<size_t, 8> at_{};
    std::array<std::vector<double>, 4> spread_;
    std::array<size_t, 4> spreadAt_{};
};

}  // namespace music
