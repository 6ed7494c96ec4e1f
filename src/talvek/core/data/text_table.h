#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string_view>
#include <vector>

namespace talvek {

// Numbers texts in the order in which they first come. A login record has tens of thousands: all in one
// flat table, it is twice as fast as with a standard map. The texts themselves must outlive it.
class TextTable {
  public:
    // The number of a text that has come before. A new text is added, and gives nothing.
    std::optional<std::uint32_t> find(std::string_view text) {
        if (texts_.size() * 2 >= slots_.size()) grow();
        const auto hash = static_cast<std::uint32_t>(std::hash<std::string_view>()(text));
        Slot& slot = slotOf(hash, text);
        if (slot.number != 0) return slot.number - 1;
        texts_.push_back(text);
        slot = {hash, static_cast<std::uint32_t>(texts_.size())};
        return std::nullopt;
    }

  private:
    struct Slot {
        std::uint32_t hash = 0;
        std::uint32_t number = 0;  // from 1; 0 is a free slot
    };

    // Where the text stands, or the free slot for it.
    Slot& slotOf(std::uint32_t hash, std::string_view text) {
        std::size_t place = hash & (slots_.size() - 1);
        const auto isOther = [&](const Slot& slot) {
            return slot.number != 0 && (slot.hash != hash || texts_[slot.number - 1] != text);
        };
        while (isOther(slots_[place])) place = (place + 1) & (slots_.size() - 1);
        return slots_[place];
    }

    void grow() {
        const auto old = std::exchange(slots_, std::vector<Slot>(slots_.empty() ? 64 : slots_.size() * 4));
        for (const Slot& slot : old) {
            if (slot.number != 0) slotOf(slot.hash, texts_[slot.number - 1]) = slot;
        }
    }

    std::vector<Slot> slots_;  // a power of two, half of them free at least
    std::vector<std::string_view> texts_;
};

}  // namespace talvek
