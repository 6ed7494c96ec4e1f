/*
 * Replaces the short forms in all managers by the full records they stand for. Writer first
 * gathers the type of each thing that a reward can name, then walks every manager and rewrites
 * strings, curves, boxes and icons in place. The types are copied into a map of its own before the
 * first change, so the rewriting can't disturb the lookups.
 */
#include "make_data/short_forms.h"

#include <cmath>
#include <sstream>

#include "talvek/game/constant.h"

namespace make_data {

using talvek::Constant;

namespace {

class Writer {
  public:
    explicit Writer(const std::map<std::string, Json>& managers) {
        // A manager or map that isn't there is passed over. A type of 0 means that the record
        // names its own, with a plain item as the default. An id added again takes the later type,
        // so the order of the calls below matters.
        const auto add = [&](const char* manager, const char* map, int type) {
            const auto found = managers.find(manager);
            if (found == managers.end() || !found->second.contains(map)) return;
            for (const auto& [id, record] : found->second.at(map).items())
                types_[id] = type ? type : valueOr<int>(record, "type", Constant::CARD_TYPE_ITEM);
        };
        constexpr int fragments = Constant::CARD_TYPE_HERO_FRAGMENTS;
        constexpr int scrollFragments = Constant::CARD_TYPE_EQUIP_SCROLL_FRAGMENTS;
        constexpr int asTheRecordSays = 0;
        add("HeroManager", "mapDesignData", Constant::CARD_TYPE_HERO);
        add("EquipManager", "mapDesignData", Constant::CARD_TYPE_EQUIP);
        add("ItemManager", "mapDesignData", asTheRecordSays);
        add("ItemManager", "mapEquipScroll", Constant::CARD_TYPE_EQUIP_SCROLL);
        add("ItemManager", "mapTreasureBox", Constant::CARD_TYPE_TREASURE_BOX);
        add("ItemManager", "mapSkillLvUpMaterial", Constant::CARD_TYPE_SKILL_LVUP_MATERIAL);
        add("ItemManager", "mapRecoveryItem", Constant::CARD_TYPE_RECOVERY_ITEM);
        add("ArtOfWarManager", "mapDesignData", Constant::CARD_TYPE_ARTOFWAR_BOOK);
        add("FragmentsManager", "mapDesignData", fragments);
        add("FragmentsManager", "mapEquipScrollFragments", scrollFragments);
        // Fragments are named like what they make.
        for (const auto& [id, type] : std::map(types_)) {
            if (type != fragments && type != scrollFragments) continue;
            types_["fragments of " + id] = type;
            types_[id] = type == fragments ? Constant::CARD_TYPE_HERO : Constant::CARD_TYPE_EQUIP_SCROLL;
        }
        // Unlike the assignments above, insert leaves a name alone that is already there.
        types_.insert({{"money", Constant::CURRENCY_TYPE_MONEY},
                       {"cash", Constant::CURRENCY_TYPE_CASH},
                       {"pvp points", Constant::CURRENCY_TYPE_PVP_POINT},
                       {"energy", Constant::CURRENCY_TYPE_ENERGY},
                       {"loyalty", Constant::CURRENCY_TYPE_LOYALTY}});
    }

    void write(Json& json) const {
        if (json.is_string()) {
            // Any text that starts with a plus sign is taken for a reward, wherever it stands, and
            // throws if it names nothing known.
            if (const auto& text = json.get_ref<const std::string&>(); text.starts_with('+'))
                json = reward(text);
        } else if (json.is_object() && json.contains("curve")) {
            json = curve(json);
        } else if (json.is_object() && json.contains("box")) {
            json = box(json);
        } else if (json.is_structured()) {
            for (const auto& entry : json.items()) makeNamed(entry.key(), [&] { write(entry.value()); });
            // Done after the loop, as it adds and removes members of the record that the loop goes
            // through. The icon is copied because erase would destroy it.
            if (json.is_object() && json.contains("icon")) {
                const Json icon = json.at("icon");
                json.erase("icon");
                json["mapIcon"] = {{"0", icon}, {"1", icon}};
            }
        }
    }

  private:
    Json reward(const std::string& text) const {
        std::istringstream words(text);
        int least = 0, most = 0;
        // Reading a number takes the plus sign along and stops at the minus: "+100-500 money"
        // gives 100, then 500 once the minus is skipped. The rest of the text is the name, as that
        // may hold spaces, like "pvp points".
        words >> least;
        if (words.peek() == '-') {
            words.ignore() >> most;
        } else {
            most = least;
        }
        std::string thing;
        std::getline(words >> std::ws, thing);
        const auto type = types_.find(thing);
        if (type == types_.end()) throw std::runtime_error("\"" + text + "\": there is no \"" + thing + "\"");
        Json record{{"id", thing}, {"type", type->second}, {"amountMin", least}, {"amountMax", most}};
        // Only cards get a rewardID, which relies on every currency being numbered from money
        // upwards. It is the last word of the name: "fragments of wei01_04" gives wei01_04, and
        // "tea", with no space, stays whole.
        if (type->second < Constant::CURRENCY_TYPE_MONEY)
            record["rewardID"] = thing.substr(thing.rfind(' ') + 1);
        return record;
    }

    Json box(const Json& form) const {
        Json entries = Json::array();
        for (const Json& entry : form.at("box")) {
            Json data = entry.at(0);
            // The thing is written out first, since a short reward is text until then and only a
            // record can take a class.
            write(data);
            if (data.is_object())
                data["class"] = valueOr<std::string>(form, "of", "talvek.monster.RewardData");
            entries.push_back({{"weight", entry.at(1)}, {"data", std::move(data)}});
        }
        return {{"dataList", std::move(entries)}};
    }

    // Large numbers are rounded as a person would write them.
    static Json curve(const Json& form) {
        const double first = form.at("curve").at(0), last = form.at("curve").at(1);
        const int levels = form.at("levels");
        const double power = valueOr(form, "power", 1.0);
        Json list = Json::array(), map = Json::object();
        for (int level = 1; level <= levels; ++level) {
            // For [100, 52000] over 60 levels with power 2, level 30 comes to about 12639. The
            // step is then 100, which keeps three digits and gives 12600; below 1000 the step is
            // 1. The inner max avoids dividing by zero when there is just one level, which gets
            // the first value.
            const double value =
                first + (last - first) * std::pow(double(level - 1) / std::max(levels - 1, 1), power);
            const double step = std::pow(10, std::max(0.0, std::floor(std::log10(std::max(value, 1.0))) - 2));
            const auto number = std::lround(std::round(value / step) * step);
            list.push_back(number);
            map[std::to_string(level)] = number;
        }
        return valueOr(form, "byLevel", false) ? map : list;
    }

    std::map<std::string, int> types_;
};

}  // namespace

void writeOut(std::map<std::string, Json>& managers) {
    const Writer writer(managers);
    for (auto& [name, manager] : managers)
        makeNamed(name, [&, &manager = manager] { writer.write(manager); });
}

}  // namespace make_data
