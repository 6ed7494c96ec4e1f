/*
 * Display events that carry data of the friend screens besides their name: a gamer tag, a friend's
 * record, a hero, a signature or an image. The constructors take their arguments by value and move
 * them in, so an event owns its data and doesn't change with the sender's.
 */
#pragma once

#include "stage/painter.h"
#include "talvek/core/display/display_event.h"
#include "talvek/ui/friend/friend_ui_data.h"

namespace talvek {

// FriendInfo raises this for five different buttons, so a listener must go by the event's name,
// not its type.
struct FriendApplyDisplayEvent : DisplayEvent {
    FriendApplyDisplayEvent(std::string name, std::string gamerTag)
        : DisplayEvent(std::move(name)), gamerTag(std::move(gamerTag)) {}
    std::string gamerTag;
};

struct FriendInfoDisplayEvent : DisplayEvent {
    FriendInfoDisplayEvent(std::string name, FriendUiData friendData)
        : DisplayEvent(std::move(name)), friendData(std::move(friendData)) {}
    FriendUiData friendData;
};

struct FriendHeroInfoDisplayEvent : DisplayEvent {
    FriendHeroInfoDisplayEvent(std::string name, HeroUiData hero)
        : DisplayEvent(std::move(name)), hero(std::move(hero)) {}
    HeroUiData hero;
};

struct ChangeSignDisplayEvent : DisplayEvent {
    ChangeSignDisplayEvent(std::string name, std::string sign)
        : DisplayEvent(std::move(name)), sign(std::move(sign)) {}
    std::string sign;
};

struct ScanQRFinishDisplayEvent : DisplayEvent {
    ScanQRFinishDisplayEvent(std::string name, stage::Pixels img)
        : DisplayEvent(std::move(name)), img(std::move(img)) {}
    stage::Pixels img;
};

}  // namespace talvek
