/*
 * Asks the postponed questions once the player is logged in.
 */
#include "talvek/game/background_request.h"

#include "stage/world.h"
#include "talvek/user/user_notices.h"

namespace talvek {

PostponedQuestions::PostponedQuestions() {
    stage::World::current().get<UserNotices>().loggedIn.add({this, &PostponedQuestions::onLoggedIn},
                                                            UserNotices::SCREENS);
}

void PostponedQuestions::onLoggedIn() {
    // The map is emptied first, because a question may postpone itself again while the loop runs.
    for (const auto& [panel, ask] : std::exchange(questions_, {})) ask();
}

}  // namespace talvek
