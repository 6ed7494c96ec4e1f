// Composes the card art from drawn parts: a card and an icon for each recipe, and pictures that go with them.
//
//     compose_cards content/cards GAME-FOLDER
//
// content/cards/README.md tells how parts and recipes are written.
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <list>
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>

#include <nlohmann/json.hpp>
#include <pugixml.hpp>

namespace fs = std::filesystem;
using Json = nlohmann::json;
using pugi::xml_node;

namespace {

// What a card is made of. Of each slot ("hair", "weapon") there is one part, and of each material one colour.
struct Recipe {
    // The key is the slot and the value the part's full name, so "hair" may hold "hair_long". The
    // name "hair_none" leaves the slot empty on purpose.
    std::map<std::string, std::string> parts;
    // The value is a colour of the book or the name of another material, which colours() follows
    // further.
    std::map<std::string, std::string> materials;
    std::map<std::string, std::string> places;  // joint → where it stands

    // What is taken later replaces what was there.
    void take(const Json& from) {
        std::istringstream names(from.value("parts", ""));
        // The slot is what stands before the first underscore. "hair_none" taken after "hair_long"
        // therefore takes its place instead of adding a second hair.
        for (std::string name; names >> name;) parts[name.substr(0, name.find('_'))] = name;
        const auto merge = [&](const char* name, std::map<std::string, std::string>& into) {
            if (!from.contains(name)) return;
            // Single keys are replaced and the others stay, so a card can change one colour and
            // keep the rest of its kind's.
            for (const auto& [key, value] : from.at(name).items()) into[key] = value;
        };
        merge("colours", materials);
        merge("places", places);
    }
};

class Composer {
  public:
    explicit Composer(const fs::path& source) : book_(read(source / "book.json")) {
        for (const auto& entry : fs::directory_iterator(source / "parts")) {
            if (entry.path().extension() != ".svg") continue;
            auto& file = files_.emplace_back();
            if (const auto result = file.load_file(entry.path().c_str()); !result)
                throw std::runtime_error(entry.path().string() + ": " + result.description());
            // Only groups directly below the root are parts. Names must be unique across all
            // files, since the order in which a directory is listed isn't fixed and would
            // otherwise decide which of two parts wins.
            for (const auto part : file.document_element().children("g")) {
                if (!parts_.emplace(part.attribute("id").value(), part).second)
                    throw std::runtime_error(std::string("two parts are named ") +
                                             part.attribute("id").value());
            }
        }
    }

    static Json read(const fs::path& path) {
        std::ifstream file(path);
        if (!file) throw std::runtime_error(path.string() + " can't be read");
        return Json::parse(file);
    }

    const Json& book() const { return book_; }

    // A picture for half the screen has finer lines, and a second shade that makes the figure round.
    enum class Finish { card, poster, overFrame };

    // `view` is the part of the card that is seen: all of it, or the head for an icon. `only` names the
    // layers to draw; without it they all are.
    void write(const Recipe& recipe, const fs::path& path, const std::string& size, const std::string& view,
               const std::string& only = "", Finish finish = Finish::card) {
        // drawLayer goes through the book's slots, so a part with an unlisted prefix would simply
        // be missing from the picture. Here it becomes an error.
        for (const auto& [slot, part] : recipe.parts)
            if (std::ranges::count(book_.at("slots"), Json(slot)) == 0)
                throw std::runtime_error("there is no slot for " + part);
        // The private methods read these three members, so they must be set before anything is
        // drawn. The sheens belong to one picture and are gathered anew for each.
        recipe_ = &recipe;
        finish_ = finish;
        sheens_.clear();
        pugi::xml_document document;
        auto svg = document.append_child("svg");
        svg.append_attribute("xmlns") = "http://www.w3.org/2000/svg";
        std::istringstream sides(size);
        std::string width, height;
        sides >> width >> height;
        svg.append_attribute("width") = width.c_str();
        svg.append_attribute("height") = height.c_str();
        svg.append_attribute("viewBox") = view.c_str();
        // The definitions stand first in the file but are filled last, because drawing alone shows
        // which sheens are needed.
        auto sheens = svg.append_child("defs");
        auto drawing = finish == Finish::overFrame ? addFade(svg, sheens) : svg;

        for (const auto& layer : book_.at("layers")) {
            if (!only.empty()) {
                if (only.find(layer.at("name").get<std::string>()) == only.npos) continue;
            } else if (layer.contains("glow") && recipe.materials.contains("glow")) {
                // The glow is made of outlines of the layers named in "around", drawn before this
                // layer so that they lie behind it. It needs a material called "glow" in the
                // recipe and is left out when `only` picks the layers.
                for (const auto& line : layer.at("glow")) {
                    for (const std::string around : line.at("around"))
                        for (const auto& other : book_.at("layers"))
                            if (other.at("name") == around) drawLayer(drawing, other, &line);
                }
            }
            // The outline goes below the filled shapes, which cover the inner half of the stroke.
            // A rim around the whole layer remains, without lines where its shapes overlap.
            if (layer.contains("outline")) drawLayer(drawing, layer, &layer.at("outline"));
            drawLayer(drawing, layer, nullptr);
            if (finish == Finish::poster && layer.contains("outline")) {
                // A third pass lays the shading gradient over the shapes. The width is text
                // because drawLayer reads it as the book writes it, and 0 adds no rim.
                static const Json shade{{"colour", "url(#form)"}, {"width", "0"}};
                drawLayer(drawing, layer, &shade);
            }
        }
        for (const auto& material : sheens_) addSheen(sheens, material);
        if (finish == Finish::poster) addForm(sheens);
        fs::create_directories(path.parent_path());
        if (!document.save_file(path.c_str(), "", pugi::format_raw | pugi::format_no_declaration))
            throw std::runtime_error(path.string() + " can't be written");
    }

  private:
    // What reaches over the frame slips behind it further down, or an arm would end at the card's lower edge
    // as if cut off. Returns the group to draw in.
    static xml_node addFade(xml_node svg, xml_node definitions) {
        // The text has two root elements, a gradient and a mask, and append_buffer adds both below
        // the definitions.
        const pugi::xml_parse_result done = definitions.append_buffer(fade.data(), fade.size());
        if (!done) throw std::runtime_error(std::string("the fade: ") + done.description());
        auto group = svg.append_child("g");
        group.append_attribute("mask") = "url(#reach)";
        return group;
    }
    // White shows and black hides: down to y = 212 all is seen, at 228 about the middle of the
    // fall is reached, and from 244 on nothing is left. The rectangle must cover the whole view
    // that compose gives for this finish, -8.6 to 241.7 across and -10.7 to 323 down.
    static constexpr std::string_view fade =
        R"svg(<linearGradient id="fade" gradientUnits="userSpaceOnUse" x1="0" y1="212" x2="0" y2="244">)svg"
        R"svg(<stop offset="0" stop-color="#FFF"/><stop offset="1" stop-color="#000"/></linearGradient>)svg"
        R"svg(<mask id="reach" maskUnits="userSpaceOnUse" x="-9" y="-11" width="252" height="335">)svg"
        R"svg(<rect x="-9" y="-11" width="252" height="335" fill="url(#fade)"/></mask>)svg";

    // With a line, only the outlines of the shapes are drawn, in that line's colour and width.
    void drawLayer(xml_node svg, const Json& layer, const Json* line) {
        // The group is made first and filled from every slot that has a piece on this layer. If
        // none has, it is removed again at the end.
        const std::string name = layer.at("name");
        auto group = svg.append_child("g");
        if (const auto place = placeOf(layer.value("joints", "")); !place.empty())
            group.append_attribute("transform") = place.c_str();
        if (line) {
            const std::string colour = line->at("colour");
            group.append_attribute("fill") = colourOf(colour).c_str();
            // Fill and stroke share the colour, so the shape grows by half the stroke's width on
            // each side. A poster halves the width: "3" becomes 1.5.
            group.append_attribute("stroke") = colourOf(colour).c_str();
            const double finer = finish_ == Finish::poster ? 0.5 : 1;
            group.append_attribute("stroke-width") = finer * std::stod(line->at("width").get<std::string>());
            group.append_attribute("stroke-linejoin") = "round";
            if (line->contains("opacity")) {
                group.append_attribute("stroke-opacity") = line->at("opacity").get<std::string>().c_str();
                // With an opacity only the stroke is painted, as stroke-opacity doesn't reach the
                // fill, which would stay solid.
                group.attribute("fill") = "none";
            }
        }
        // The book's order of slots decides what covers what within a layer. The recipe's map is
        // sorted by name and would give another order.
        for (const std::string slot : book_.at("slots")) {
            const auto chosen = recipe_->parts.find(slot);
            if (chosen == recipe_->parts.end() || chosen->second == slot + "_none") continue;
            const auto part = parts_.find(chosen->second);
            if (part == parts_.end()) throw std::runtime_error("there is no part " + chosen->second);
            for (const auto piece : part->second.children("g")) {
                // One part may have pieces on several layers, such as hair behind the head and in
                // front of it, and each call takes those of its own layer.
                if (piece.attribute("layer").value() != name) continue;
                if (line)
                    copyOutline(piece, group);
                else
                    copy(piece, group);
            }
        }
        if (!group.first_child()) svg.remove_child(group);
    }

    // Each joint moves what hangs on it, as an arm moves the hand.
    std::string placeOf(const std::string& joints) const {
        std::string all;
        std::istringstream names(joints);
        // SVG applies the last transform of a list first, so with joints "arm hand" the hand turns
        // first and the arm then moves the result. The outer joint must be named first. Joints
        // without a place in the recipe are passed over.
        for (std::string name; names >> name;) {
            const auto place = recipe_->places.find(name);
            if (place != recipe_->places.end()) all += (all.empty() ? "" : " ") + place->second;
        }
        return all;
    }

    void copy(xml_node from, xml_node to) {
        auto made = to.append_child(from.name());
        for (const auto attribute : from.attributes()) {
            const std::string name = attribute.name();
            // These three are instructions to the composer and have no meaning in the finished
            // picture.
            if (name == "layer" || name == "outline" || name == "mirror") continue;
            const bool paint = name == "fill" || name == "stroke" || name == "stop-color";
            // Only paint goes through colourOf, which also notes the sheens in use. The temporary
            // string lives until the assignment has copied it.
            made.append_attribute(name.c_str()) =
                paint ? colourOf(attribute.value()).c_str() : attribute.value();
        }
        for (const auto child : from.children()) copy(child, made);
        // This comes after the children, so that the mirrored copy contains them with their
        // colours already resolved.
        if (from.attribute("mirror")) addMirrored(made, to);
    }

    // Outlines that stand alike become one path: it draws faster, and its light doesn't add up.
    static void copyOutline(xml_node from, xml_node to) {
        // An element marked "outline" is drawn as a shape and not searched further, any other only
        // leads to its children. The mirrored half gets its transform on the shape itself, so
        // mirrored paths can be joined with each other.
        if (from.attribute("outline")) {
            addOutline(from, to, "");
            if (from.attribute("mirror")) addOutline(from, to, "scale(-1 1)");
            return;
        }
        auto group = to;
        // Without a transform or mirror no group is made and the children go straight into `to`,
        // where paths from different groups can be joined.
        if (from.attribute("transform") || from.attribute("mirror")) {
            group = to.append_child("g");
            if (const auto transform = from.attribute("transform")) group.append_copy(transform);
        }
        for (const auto child : from.children()) copyOutline(child, group);
        // If no group of its own was made, there is nothing to remove or mirror.
        if (group == to) return;
        if (!group.first_child())
            to.remove_child(group);
        else if (from.attribute("mirror"))
            addMirrored(group, to);
    }

    static void addOutline(xml_node from, xml_node to, std::string_view transform) {
        // A path with its own transform or fill rule can't be joined: the transform would move the
        // others too, and under another rule overlapping shapes could cut holes in each other.
        const bool path = from.attribute("d") && !from.attribute("transform") && !from.attribute("fill-rule");
        if (path) {
            for (auto before : to.children("path")) {
                // A missing transform reads as "", so plain paths meet plain ones and mirrored
                // ones meet mirrored ones.
                if (before.attribute("fill-rule") || before.attribute("transform").value() != transform)
                    continue;
                // The path data are simply strung together, so each must begin with a capital M. A
                // small m is absolute only at the very start and would here count from the end of
                // the path before.
                before.attribute("d") =
                    (before.attribute("d").value() + std::string(from.attribute("d").value())).c_str();
                return;
            }
        }
        // Only the geometry is copied. Without colours of its own the shape inherits fill and
        // stroke from the layer's group.
        auto made = to.append_child(from.name());
        for (const char* name :
             {"d", "cx", "cy", "r", "rx", "ry", "x", "y", "width", "height", "fill-rule", "transform"})
            if (const auto shape = from.attribute(name)) made.append_copy(shape);
        if (transform.empty()) return;
        // The shape's own transform has been copied by now, and a second attribute of that name
        // would make the XML invalid.
        if (from.attribute("transform")) throw std::runtime_error("a shape is both moved and mirrored");
        made.append_attribute("transform") = std::string(transform).c_str();
    }

    static void addMirrored(xml_node made, xml_node to) {
        // The copy sits inside a group, so its own transform applies first and the mirroring last.
        // The axis is x = 0 of the surrounding drawing: a point at 30 appears at -30.
        auto other = to.append_child("g");
        other.append_attribute("transform") = "scale(-1 1)";
        other.append_copy(made);
    }

    // "metal", "metal.lit", "metal.dark", "metal.deep", or "metal.sheen" for a fall of light over the shape.
    std::string colourOf(const std::string& word) {
        // Finished values pass unchanged, which lets the shading use url(#form) as if it were a
        // colour.
        if (word.empty() || word == "none" || word[0] == '#' || word.starts_with("url(")) return word;
        const auto dot = word.find('.');
        const std::string material = word.substr(0, dot), tone = dot == word.npos ? "" : word.substr(dot + 1);
        if (tone == "sheen") {
            // Noting the material is what makes write add the gradient that the returned reference
            // points to.
            sheens_.insert(material);
            return "url(#" + sheenName(material) + ")";
        }
        // The numbers are positions in the book's list for a colour: lit, plain, dark, deep.
        // "metal.dark" is the third entry, and at() throws if the list is shorter.
        static const std::map<std::string, int> tones = {{"lit", 0}, {"", 1}, {"dark", 2}, {"deep", 3}};
        const auto found = tones.find(tone);
        if (found == tones.end()) throw std::runtime_error("there is no tone " + word);
        return colours(material).at(found->second);
    }

    std::vector<std::string> colours(const std::string& material) const {
        std::string colour = material;
        // A material may stand for another one, as "disc" for "rank" and that for "blue light".
        for (size_t step = 0; step < recipe_->materials.size(); ++step) {
            const auto next = recipe_->materials.find(colour);
            if (next == recipe_->materials.end()) break;
            colour = next->second;
        }
        if (!book_.at("colours").contains(colour)) throw std::runtime_error("there is no colour " + colour);
        return book_.at("colours").at(colour);
    }

    static std::string sheenName(std::string material) {
        // An id may not contain spaces, so "blue light" becomes "blue-light". The reference and
        // the gradient both take their name from here and so agree.
        std::ranges::replace(material, ' ', '-');
        return material;
    }

    void addSheen(xml_node defs, const std::string& material) const {
        auto gradient = defs.append_child("linearGradient");
        gradient.append_attribute("id") = sheenName(material).c_str();
        // The gradient starts at its default, the shape's upper left corner, and runs steeply down
        // to 55 percent of the width at the lower edge.
        gradient.append_attribute("x2") = 0.55;
        gradient.append_attribute("y2") = 1;
        const auto tones = colours(material);
        const double offsets[] = {0, 0.4, 1};
        // The first three tones are used, lit, plain and dark. The plain one is reached at 40
        // percent.
        for (int i = 0; i < 3; ++i) {
            auto stop = gradient.append_child("stop");
            stop.append_attribute("offset") = offsets[i];
            stop.append_attribute("stop-color") = tones.at(i).c_str();
        }
    }

    // The lamp hangs at the upper left.
    void addForm(xml_node defs) const {
        auto gradient = defs.append_child("linearGradient");
        gradient.append_attribute("id") = "form";
        gradient.append_attribute("y2") = 0.6;
        // Up to 40 percent of the way nothing is darkened, then the ink grows to 0.2 at 75 percent
        // and to 0.5 at the far end.
        for (const auto& [offset, opacity] : {std::pair{0.4, 0.0}, {0.75, 0.2}, {1.0, 0.5}}) {
            auto stop = gradient.append_child("stop");
            stop.append_attribute("offset") = offset;
            stop.append_attribute("stop-color") = colours("ink").front().c_str();
            stop.append_attribute("stop-opacity") = opacity;
        }
    }

    Json book_;
    // These documents own the nodes that parts_ refers to. A list never moves its elements as it
    // grows, so the nodes stay valid.
    std::list<pugi::xml_document> files_;
    std::map<std::string, xml_node> parts_;
    // Borrowed from the caller of write and to be used only while that call runs.
    const Recipe* recipe_ = nullptr;
    Finish finish_ = Finish::card;
    // Filled by colourOf while drawing. As a set it gives each gradient once, however many shapes
    // use it.
    std::set<std::string> sheens_;
};

Recipe recipeOf(const Json& book, const Json& kind, const Json& card, const Json& quality) {
    Recipe recipe;
    // The order is the rule of precedence: the kind, then the traits as listed, then the card
    // itself, and last the kind's "over", which even the card can't override.
    recipe.take(kind);
    for (const char* trait :
         {"kingdom", "mood", "build", "facing", "pose", "grip", "quality", "profession", "sex", "family"}) {
        // Quality comes from the caller because a kind with editions draws the same card in
        // several. Traits that a card doesn't name are skipped.
        const Json value = std::string(trait) == "quality" ? quality : card.value(trait, Json());
        // The book's keys are text. A number 4 is looked up as "4", while dump() on a string would
        // add quotation marks and find nothing.
        if (!value.is_null())
            recipe.take(book.at(trait).at(value.is_string() ? value.get<std::string>() : value.dump()));
    }
    recipe.take(card);
    if (kind.contains("over")) recipe.take(kind.at("over"));  // things wear no jewels, whatever their quality
    return recipe;
}

void compose(Composer& composer, const Json& kind, const Json& card, const fs::path& game) {
    const std::string id = card.at("id"), view = card.value("view", kind.at("view").get<std::string>());
    // Such a kind gives a single file and no icon, poster or picture over the frame. The card's
    // own size and view go before those of the kind.
    if (kind.contains("size")) {  // one of the pictures that screens take by their name
        composer.write(recipeOf(composer.book(), kind, card, card.value("quality", Json())),
                       game / "art" / (id + ".svg"), card.value("size", kind.at("size").get<std::string>()),
                       view);
        return;
    }
    const std::string folder = kind.at("folder");
    const auto write = [&](const Json& quality, const std::string& name, const std::string& icon) {
        const auto recipe = recipeOf(composer.book(), kind, card, quality);
        const auto art = game / "art_assets";
        composer.write(recipe, art / "cards" / folder / (name + ".svg"), "234 312", "0 0 234 312");
        // The icon is the same drawing seen through a smaller window, so card and icon can't
        // differ.
        composer.write(recipe, art / "icons" / folder / (icon + ".svg"), "96 96", view);
        if (card.contains("poster")) {
            // The poster's changes go into a copy, as the picture over the frame must still match
            // the plain card.
            Recipe large = recipe;
            large.take(card.at("poster"));
            composer.write(large, art / "cards" / folder / (name + "_poster.svg"), "234 312", "0 0 234 312",
                           "", Composer::Finish::poster);
        }
        // As far as the frame's outer edge.
        if (const std::string layers = card.value("over the frame", ""); !layers.empty())
            composer.write(recipe, art / "cards" / folder / (name + "_over.svg"), "250.3 333.7",
                           "-8.6 -10.7 250.3 333.7", layers, Composer::Finish::overFrame);
    };
    // Without editions the card must name its quality, and the icon may have a name of its own.
    // With them the number goes into both names: id "fox" in quality 4 gives fox_04.
    if (!kind.contains("editions")) return write(card.at("quality"), id, card.value("icon", id));
    for (const auto& quality : kind.at("editions"))
        write(quality, id + "_0" + quality.dump(), id + "_0" + quality.dump());
}

}  // namespace

int main(int count, char** words) {
    if (count != 3) {
        std::cerr << "compose_cards content/cards GAME-FOLDER\n";
        return 2;
    }
    const fs::path source = words[1];
    // Tells in an error message how far the work had come. Until the first card is reached,
    // failures are put down to the book.
    std::string at = "book.json";
    try {
        Composer composer(source);
        std::map<std::string, Json> known;
        for (const auto& kind : composer.book().at("kinds")) {
            const Json list = Composer::read(source / kind.at("list"));
            for (const auto& own : list.at("cards")) {
                at = kind.at("list").get<std::string>() + ", " + own.at("id").get<std::string>();
                // The model must stand earlier, in this list or in that of an earlier kind, or
                // at() throws.
                Json card = own.contains("like") ? known.at(own.at("like")) : Json::object();
                // The likeness is of the hero, not of the way in which his card shows him.
                for (const char* staging : {"places", "view", "over the frame"}) card.erase(staging);
                // Whole entries are replaced here: a card with "colours" of its own loses all
                // those of its model. Staging that the card itself gives comes back in this step,
                // after the erasing.
                card.update(own);
                compose(composer, kind, card, words[2]);
                // The completed card is kept, so a card may be like one that is itself like
                // another. It is moved away, hence only after compose has used it.
                known.emplace(own.at("id"), std::move(card));
            }
        }
    } catch (const std::exception& error) {
        std::cerr << at << ": " << error.what() << '\n';
        return 1;
    }
}
