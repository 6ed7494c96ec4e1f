/*
 * Loads one document of shapes and palettes and writes single pictures from it. Painting copies a
 * shape into a new SVG and replaces the names of tones in the copy, so the document stays as it
 * was for the next palette.
 */
#include "shapes.h"

#include "table.h"

namespace make_motions {

namespace {

// Looks up each paint as the name of an attribute of the palette. One that isn't found there stays
// as it is.
void colour(pugi::xml_node element, const pugi::xml_node& palette) {
    for (const char* paint : {"fill", "stroke", "stop-color"})
        if (const auto tone = palette.attribute(element.attribute(paint).value()))
            element.attribute(paint) = tone.value();
    for (const auto child : element.children()) colour(child, palette);
}

}  // namespace

Shapes::Shapes(const std::filesystem::path& file) {
    if (const auto result = document_.load_file(file.c_str()); !result)
        wrong(file.string() + ": " + result.description());
}

void Shapes::paint(const std::string& shape, const std::string& palette,
                   const std::filesystem::path& picture) const {
    const auto all = document_.document_element();
    const auto drawing = all.find_child_by_attribute("shape", "id", shape.c_str());
    const auto tones = all.find_child_by_attribute("palette", "id", palette.c_str());
    if (!drawing) wrong("there is no shape " + shape);
    if (!tones) wrong("there is no palette " + palette);

    const int width = drawing.attribute("width").as_int(), height = drawing.attribute("height").as_int();
    std::string view;
    // Puts the origin in the middle: a shape of 100 by 60 gets "-50 -30 100 60".
    for (const int number : {-width / 2, -height / 2, width, height}) view += std::to_string(number) + ' ';
    pugi::xml_document made;
    auto svg = made.append_child("svg");
    svg.append_attribute("xmlns") = "http://www.w3.org/2000/svg";
    svg.append_attribute("width") = width;
    svg.append_attribute("height") = height;
    svg.append_attribute("viewBox") = view.c_str();
    // The shared definitions have to be in the copy before it is coloured, so that their gradients
    // get the palette's tones too.
    svg.append_copy(all.child("defs"));
    for (const auto part : drawing.children()) svg.append_copy(part);
    colour(svg, tones);
    std::filesystem::create_directories(picture.parent_path());
    if (!made.save_file(picture.c_str(), "", pugi::format_raw | pugi::format_no_declaration))
        wrong("cannot write " + picture.string());
}

}  // namespace make_motions
