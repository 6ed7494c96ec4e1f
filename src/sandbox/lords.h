#pragma once

namespace sandbox {

class GameServer;

// Adds the server's own lords, unless they are there: sixty players of all levels and kingdoms, each with a
// team that a real player of that level could have. They come from a fixed seed, so every server has the
// same.
void ensureLords(GameServer& server);

}  // namespace sandbox
