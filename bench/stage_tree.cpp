// What the tree costs: a screen of 2,000 pictures, 200 of them behind masks, and 100 texts, drawn through the
// nodes and, as the measure, as the same quads sent straight to SDL. Both include the driver's work.
#include <SDL.h>
#include <benchmark/benchmark.h>

#include "stage/image.h"
#include "stage/stage.h"
#include "stage/text_field.h"
#include "stage/world.h"

namespace {

constexpr int pictures = 2000, masked = 200, texts = 100, columns = 40;

stage::Stage& openStage(stage::World& world) {
    auto& stage = world.get<stage::Stage>();
    stage.open({"", 640, 960, stage::Stage::Window::Screen::none});
    return stage;
}

// Sixty different pictures, as a screen full of cards and icons has.
std::vector<stage::PicturePointer> art(stage::World& world) {
    std::vector<stage::PicturePointer> made;
    for (int i = 0; i < 60; ++i) {
        stage::Pixels pixels(24, 24);
        std::fill(pixels.data.begin(), pixels.data.end(), 0xff000000u | uint32_t(i * 40000 + 90));
        made.push_back(world.get<stage::Pictures>().fromPixels("art" + std::to_string(i), pixels));
    }
    return made;
}

double placeX(int i) {
    return (i % columns) * 16.0;
}
double placeY(int i) {
    return (i / columns) * 18.0;
}

void tree(benchmark::State& state) {
    stage::World world;
    auto& stage = openStage(world);
    const auto shown = art(world);
    for (int i = 0; i < pictures; ++i) {
        auto image = stage::make<stage::Image>(shown[size_t(i / 34 % 60)]);
        if (i % (pictures / masked) == 0) {
            auto holder = stage::make();
            auto window = stage::make<stage::Box>(20, 20);
            holder->setPosition(placeX(i), placeY(i));
            holder->addChild(image);
            holder->addChild(window);
            holder->setMask(window);
            stage.ui()->addChild(holder);
        } else {
            image->setPosition(placeX(i), placeY(i));
            stage.ui()->addChild(image);
        }
    }
    for (int i = 0; i < texts; ++i) {
        auto field = stage::make<stage::TextField>();
        field->setText("Level " + std::to_string(i));
        field->setPosition((i % 10) * 64.0, (i / 10) * 90.0);
        stage.ui()->addChild(field);
    }
    auto moving = stage.ui()->children().front();
    for (auto _ : state) {
        moving->setX(moving->x() + 0.01);
        stage.frame();
    }
    state.counters["work"] = stage.lastFrame().work;
    state.counters["pieces"] = stage.lastFrame().pieces;
}

void bareSdl(benchmark::State& state) {
    stage::World world;
    openStage(world);
    // The same window, without the tree.
    SDL_Window* window = SDL_GetWindowFromID(1);
    for (Uint32 id = 1; !window && id < 100; ++id) window = SDL_GetWindowFromID(id);
    SDL_Renderer* renderer = SDL_GetRenderer(window);
    const auto make = [&](int width, int height) {
        auto* texture =
            SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, width, height);
        std::vector<uint32_t> pixels(size_t(width) * size_t(height), 0xff8040ff);
        SDL_UpdateTexture(texture, nullptr, pixels.data(), width * 4);
        SDL_SetTextureBlendMode(
            texture, SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                                SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                                SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD));
        return texture;
    };
    const auto finish = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
    std::vector<SDL_Texture*> shown, words;
    for (int i = 0; i < 60; ++i) shown.push_back(make(26, 26));
    for (int i = 0; i < texts; ++i) words.push_back(make(60, 20));
    for (auto _ : state) {
        SDL_RenderClear(renderer);
        for (int i = 0; i < pictures; ++i) {
            const SDL_FRect place{float(placeX(i)) - 1, float(placeY(i)) - 1, 26, 26};
            const bool cut = i % (pictures / masked) == 0;
            const SDL_Rect clip{int(placeX(i)), int(placeY(i)), 20, 20};
            if (cut) SDL_RenderSetClipRect(renderer, &clip);
            SDL_RenderCopyF(renderer, shown[size_t(i / 34 % 60)], nullptr, &place);
            if (cut) SDL_RenderSetClipRect(renderer, nullptr);
        }
        for (int i = 0; i < texts; ++i) {
            const SDL_FRect place{float(i % 10) * 64, float(i / 10) * 90, 60, 20};
            SDL_RenderCopyF(renderer, words[size_t(i)], nullptr, &place);
        }
        SDL_RenderPresent(renderer);
        finish();
    }
}

// A screen at rest.
void still(benchmark::State& state) {
    stage::World world;
    auto& stage = openStage(world);
    const auto shown = art(world);
    for (int i = 0; i < pictures; ++i) stage.ui()->addChild(stage::make<stage::Image>(shown[size_t(i % 60)]));
    stage.frame();
    for (auto _ : state) stage.frame();
}

BENCHMARK(bareSdl)->Unit(benchmark::kMillisecond);
BENCHMARK(tree)->Unit(benchmark::kMillisecond);
BENCHMARK(still)->Unit(benchmark::kMicrosecond);

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
