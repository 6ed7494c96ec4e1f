#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include <pugixml.hpp>

#include "stage/symbol_file.h"

namespace stage {

std::vector<std::string_view> splitWords(std::string_view text);
// A plain decimal number of a sensible size.
std::optional<double> toNumber(std::string_view text);

// Reads the attributes of one element of a symbol file. Each value that doesn't fit is told with what would,
// and leaves things as they are. So is, at the end, each attribute that nobody asked for: somebody has
// mistyped it.
class SymbolAttributes {
  public:
    SymbolAttributes(pugi::xml_node node, std::string place, const Styles& styles,
                     std::vector<std::string>& problems);
    ~SymbolAttributes();
    SymbolAttributes(const SymbolAttributes&) = delete;
    SymbolAttributes& operator=(const SymbolAttributes&) = delete;

    void problem(const std::string& what) { problems_.push_back(place_ + what); }

    bool has(const char* name) { return bool(find(name)); }
    std::string text(const char* name) { return find(name).value(); }

    void read(const char* name, std::string& value);
    void read(const char* name, double& value);
    void read(const char* name, int& value);
    void read(const char* name, bool& value) { choose(name, value, {{"yes", true}, {"no", false}}); }
    void read(const char* name, Colour& value);
    void read(const char* name, Corners& value);
    template <class Value>
    void read(const char* name, std::optional<Value>& value) {
        if (!has(name)) return;
        const size_t before = problems_.size();
        Value given{};
        read(name, given);
        if (problems_.size() == before) value = std::move(given);
    }

    template <class Value>
    void choose(const char* name, Value& value,
                std::initializer_list<std::pair<std::string_view, Value>> choices) {
        const auto given = find(name);
        if (!given) return;
        std::string allowed;
        for (const auto& [word, meaning] : choices) {
            if (word == given.value()) {
                value = meaning;
                return;
            }
            allowed += (allowed.empty() ? "" : ", ") + std::string(word);
        }
        unfit(name, "one of " + allowed);
    }

    // x="20", x="centre", x="centre-20", right="5", width="100"
    void readSpan(const char* start, const char* end, const char* length, Span& span);

  private:
    pugi::xml_attribute find(const char* name);
    void unfit(const char* name, const std::string& wanted);

    pugi::xml_node node_;
    std::string place_;  // "ui/home.xml:12: "
    const Styles& styles_;
    std::vector<std::string>& problems_;
    std::vector<std::string_view> asked_;
};

}  // namespace stage
