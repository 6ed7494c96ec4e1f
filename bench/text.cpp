// What a text costs from its characters to the graphics card: laid out, drawn, uploaded. Its reference is the
// bare library, which lays out and draws without effects or upload.
#include <benchmark/benchmark.h>
#include <pango/pangocairo.h>

#include "stage/fonts.h"
#include "stage/stage.h"
#include "stage/text_field.h"
#include "stage/world.h"

namespace {

const std::string name = "General Guan";
const std::string tale =
    "The quick brown general jumps over the lazy strategist and takes the city before night falls; his "
    "soldiers are hungry, the rice is late, and nobody knows whether the river can be crossed. When the moon "
    "stands over the camp, the scouts come back and tell of three banners, a broken bridge and a thousand "
    "fires.";

void textField(benchmark::State& state, const std::string& text, const stage::TextEffects& effects) {
    stage::Painter& painter = stage::World::current().get<stage::Stage>().painter();
    const double scale = static_cast<double>(state.range(0)) / 100;
    for (auto _ : state) {
        const auto field = stage::make<stage::TextField>();
        field->setSize(600, 0);
        field->setWrap(stage::TextWrap::atWidth);
        field->setEffects(effects);
        field->setText(text);
        field->paint(painter, stage::Matrix::scaled(scale, scale));
        painter.flush();
    }
}

void barePango(benchmark::State& state, const std::string& text) {
    stage::Fonts& fonts = stage::World::current().get<stage::Fonts>();
    for (auto _ : state) {
        PangoLayout* layout = pango_layout_new(fonts.context());
        pango_layout_set_font_description(layout, fonts.describe({.size = 22.0}));
        pango_layout_set_width(layout, 600 * PANGO_SCALE);
        pango_layout_set_text(layout, text.c_str(), -1);
        int width = 0, height = 0;
        pango_layout_get_pixel_size(layout, &width, &height);
        cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
        cairo_t* cairo = cairo_create(surface);
        pango_cairo_show_layout(cairo, layout);
        cairo_destroy(cairo);
        cairo_surface_destroy(surface);
        g_object_unref(layout);
    }
}

}  // namespace

int main(int argc, char** argv) {
    const stage::World world({.installation = argc > 1 && argv[1][0] != '-' ? argv[1] : TALVEK_GAME});
    stage::World::current().get<stage::Stage>().open({"", 640, 960, stage::Stage::Window::Screen::none});
    const stage::TextEffects outlined{.outline = stage::TextOutline{0x000000, 1.5}};
    benchmark::RegisterBenchmark("12 characters, bare Pango", barePango, name);
    benchmark::RegisterBenchmark("12 characters", textField, name, stage::TextEffects())->Arg(100)->Arg(225);
    benchmark::RegisterBenchmark("12 characters, outlined", textField, name, outlined)->Arg(100)->Arg(225);
    benchmark::RegisterBenchmark("300 characters, bare Pango", barePango, tale);
    benchmark::RegisterBenchmark("300 characters", textField, tale, stage::TextEffects())->Arg(100)->Arg(225);
    benchmark::RegisterBenchmark("300 characters, outlined", textField, tale, outlined)->Arg(100)->Arg(225);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
