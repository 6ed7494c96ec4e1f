// What moves the game along: messages through the link and back on this machine, and a frame of the scheduler
// with 10,000 entries, few of which are due.
#include <benchmark/benchmark.h>

#include "stage/clock.h"
#include "stage/event_loop.h"
#include "stage/socket.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/core/net/big_endian.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/msg/hero.h"

namespace {

using namespace talvek;

// Gives each benchmark a world of its own and is the listener in whose name the callbacks below
// are registered.
struct Game : stage::Listener {
    stage::World world;
    Game() {
        world.get<stage::Clock>().step(0);
        GlobalTimer::instance().initialize(world.get<stage::Stage>());
    }
    // The game's time moves by 17 ms a call, however long the call really takes.
    void frame() {
        world.get<stage::Clock>().step(17);
        world.get<stage::Stage>().frame();
    }
};

// A hundred requests, each answered at once.
void messages(benchmark::State& state) {
    Game game;
    auto& link = game.world.get<TCPLink>();
    stage::SocketServer server;
    std::unique_ptr<stage::Socket> connection;
    stage::Bytes answer;
    const auto payload = AMFSerializer::serialize(SHeroAddExpResponse());
    // The length in front counts the payload alone, without its own four bytes.
    appendBigEndian(answer, static_cast<std::int32_t>(payload.size()));
    answer.insert(answer.end(), payload.begin(), payload.end());

    std::size_t received = 0, answered = 0, heard = 0;
    server.onConnection = {&game, "accept", [&](std::unique_ptr<stage::Socket> socket) {
                               connection = std::move(socket);
                               connection->onData = {&game, "data", [&](std::span<const std::uint8_t> bytes) {
                                                         received += bytes.size();
                                                     }};
                           }};
    link.addCallback(MessageType::S_HERO_ADD_EXP_REPONSE, {&game, "hear", [&](Message&) { ++heard; }});
    // The link sends at least 20 bytes by itself once it is connected. They have to be in before
    // the count is set back to 0 below, or they would pass for part of a request.
    link.connect("127.0.0.1", server.port());
    while (!connection || received < 20) game.frame();

    CHeroAddExp request;
    request.heroId = "7c1d4e2a-9b3f-4e2a-9b3f-7c1d4e2a9b3f";
    const std::size_t frameSize = AMFSerializer::serialize(request).size() + 20;
    received = 0;
    for (auto _ : state) {
        // The count runs on from round to round: the second starts at 100 and ends at 200.
        const std::size_t wanted = heard + 100;
        for (int index = 0; index < 100; ++index) link.sendMsg(request);
        while (heard < wanted) {
            game.frame();
            // The stream may bring half a request or several at once, so bytes are counted and
            // divided, rounding down. With frames of 100 bytes, 250 received mean two requests to
            // answer, and the third waits for the other 50.
            for (; answered < received / frameSize; ++answered) connection->write(answer);
        }
    }
    state.SetItemsProcessed(state.iterations() * 100);
}

void schedulerFrame(benchmark::State& state) {
    Game game;
    int runs = 0;
    for (int index = 0; index < 10'000; ++index) {
        // The intervals run from 1000 to 10,999, a different one for each entry, which spreads the
        // moments when they come due.
        GlobalTimer::instance().addCallback({&game, std::to_string(index), [&runs] { ++runs; }},
                                            1000 + index);
    }
    for (auto _ : state) game.frame();
    state.counters["runs a frame"] = static_cast<double>(runs) / static_cast<double>(state.iterations());
}

BENCHMARK(messages)->Unit(benchmark::kMicrosecond);
BENCHMARK(schedulerFrame)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
