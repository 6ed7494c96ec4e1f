/*
 * Trades fragments for hero or equip scroll cards, and breaks such cards down into their yield.
 * Both ways of composing run through one template that pays fragments and grants one card per
 * pass, and the single request only repacks its result. Decomposing runs the checks first, then
 * takes the card or scrolls, then grants the yield line by line and lists it in the answer. A
 * decomposition that is refused ends with a code message before the player's state has been
 * changed.
 */
#include "sandbox/handlers.h"
#include "talvek/core/util/look_up.h"
#include "talvek/decompose/decompose_data.h"
#include "talvek/fragments/fragments_data.h"
#include "talvek/hero/hero_data.h"
#include "talvek/msg/decompose.h"
#include "talvek/msg/fragments.h"

// Putting heroes and scrolls together from fragments, and taking them apart.
namespace sandbox {

namespace {

using talvek::Constant;
using talvek::DecomposeManager;
using talvek::SDecomposeCode;

// Makes up to `wanted` cards, as far as the fragments and the room in the bag go.
template <class Request>
talvek::SAllFragmentsComposeResponse composeCards(Player& player, const Request& request,
                                                  std::int32_t wanted) {
    const auto& design = talvek::FragmentsManager::instance();
    const bool isHero = request.fragmentType == Request::FRAGMENT_TYPE_HERO;
    const std::string& commonId = isHero ? design.heroCommonFragmentId : design.equipScrollCommonFragmentId;
    const auto fragment = isHero ? design.readHeroFragmentsData(request.fragmentId)
                                 : design.readEquipScrollFragmentsData(request.fragmentId);
    talvek::SAllFragmentsComposeResponse answer;
    // FAIL stands until the first card is made. A run that stops after 2 of 5 cards therefore
    // still answers SUCCESS.
    answer.stutas = talvek::SAllFragmentsComposeResponse::FAIL;
    answer.fragmentType = request.fragmentType;
    answer.fragmentId = request.fragmentId;
    // Common fragments only fill in for others, so a request for them leaves here, as does one for
    // an unknown id, before anything is paid.
    if (!fragment || fragment->id == commonId) return answer;

    const auto held = [&](const std::string& id) { return player.amountOf(fragment->type, id); };
    // The room is checked again before each card, because the card just granted may have filled
    // the bag. Only heroes have this limit here. A `wanted` of zero or less makes no pass at all.
    for (; wanted > 0 && !(isHero && player.isBagFull(Constant::CARD_TYPE_HERO)); --wanted) {
        const std::int32_t usable = std::min(held(commonId), fragment->commonAmount);
        // Without the wish to spend common fragments first, they only fill the gap. If a card
        // needs 10, the player holds 7 and 5 common ones are usable, 3 common and 7 own are paid;
        // with the wish it is 5 and 5. Holding 12 makes the gap negative, and the clamp turns that
        // into 0 common ones.
        const std::int32_t common = request.useCommonFragmentsFirst
                                        ? usable
                                        : std::clamp(fragment->amount - held(fragment->id), 0, usable);
        // A payment that fails ends the loop, and the cards from earlier passes stay made.
        if (!player.pay({thing(fragment->type, fragment->id, fragment->amount - common),
                         thing(fragment->type, commonId, common)}))
            break;
        const auto made = player.grant(thing(
            isHero ? Constant::CARD_TYPE_HERO : Constant::CARD_TYPE_EQUIP_SCROLL, fragment->fragmentId));
        for (const auto& id : made.cardIds) answer.newHero.push_back(player.hero(id));
        if (!isHero) answer.equipScrolls.push_back(fragment->fragmentId);
        answer.stutas = talvek::SAllFragmentsComposeResponse::SUCCESS;
    }
    // Read after the loop, so that the client gets what is left and not what was spent.
    answer.amount = held(fragment->id);
    answer.commonFragmentAmount = held(commonId);
    return answer;
}

// Hands back its one kind of answer. `onCompose` sends for itself, because its success and its
// refusal are different messages.
talvek::SAllFragmentsComposeResponse onComposeAll(Player& player,
                                                  const talvek::CAllFragmentsComposeRequest& request) {
    return composeCards(player, request, request.amount);
}

void onCompose(Player& player, const talvek::CFragmentsComposeRequest& request) {
    const auto made = composeCards(player, request, 1);
    // Whatever prevented the card, a full hero bag or an unknown fragment included, the player
    // gets this same code.
    if (made.stutas != talvek::SAllFragmentsComposeResponse::SUCCESS) {
        talvek::SFragmentComposeCode refusal;
        refusal.code = talvek::SFragmentComposeCode::FRAGMENTS_NOT_ENOUGH;
        return player.send(refusal);
    }
    talvek::SFragmentComposeResponse answer;
    // Only one card was asked for, so it stands at index 0 of its list. For a hero the scroll list
    // stays empty.
    answer.newHero = talvek::lookUp(made.newHero, 0);
    answer.newEquipScroll = talvek::lookUp(made.equipScrolls, 0);
    answer.fragmentType = made.fragmentType;
    answer.fragmentId = made.fragmentId;
    answer.amount = made.amount;
    answer.commonFragmentAmount = made.commonFragmentAmount;
    player.send(answer);
}

void refuseDecomposition(Player& player, SDecomposeCode::Code code) {
    SDecomposeCode refusal;
    refusal.code = code;
    player.send(refusal);
}

// Grants the lines in order and makes one info from the outcome of each grant, so the list has as
// many entries as the price has lines.
std::vector<std::shared_ptr<talvek::SDecomposeRewardInfo>> grantYield(Player& player, const Price& yield) {
    std::vector<std::shared_ptr<talvek::SDecomposeRewardInfo>> infos;
    for (const auto& line : yield.lines)
        infos.push_back(player.grant(line).rewardInfo<talvek::SDecomposeRewardInfo>({}));
    return infos;
}

void onDecomposeHero(Player& player, const talvek::CDecomposeCardRequest& request) {
    const auto& rules = DecomposeManager::instance();
    const auto hero = player.hero(request.heroId);
    // A card the player does not have gives no design either, so one refusal serves both cases.
    const auto design = hero ? talvek::HeroManager::instance().readHeroData(hero->dataId) : nullptr;
    if (!design) return refuseDecomposition(player, SDecomposeCode::DECOMPOSE_CARD_NOT_EXIST);
    if (!rules.allowsQuality(design->qualityInit))
        return refuseDecomposition(player, SDecomposeCode::CARD_IS_NOT_IN_DECOMPOSE_QUALITY_LIST);
    const auto plain = rules.readDecomposeData(hero->dataId);
    // A strengthened hero breaks down into copies of its own unstrengthened card, counted by
    // strengthen level. Only a hero at level 0 uses the yield in `plain`.
    const std::int32_t copies = talvek::lookUp(rules.strengthDecomposeCard, hero->strengthenLv);
    if (hero->strengthenLv > 0 && copies <= 0)
        return refuseDecomposition(player, SDecomposeCode::DECOMPOSE_CARD_STRENGTHENLV_ERROR);
    // `plain` may be missing for a strengthened hero, which never reads it. At level 0 it must
    // exist, since the yield below dereferences it.
    if (player.isInAnyFormation(hero->id) || (hero->strengthenLv == 0 && !plain))
        return refuseDecomposition(player, SDecomposeCode::CARD_IS_CAN_NOT_DECOMPOSE);

    // Comes after the last refusal, as nothing below puts the card back. `hero` is still read
    // afterwards for its level and `dataId`.
    player.removeCard(request.heroId);
    talvek::SDecomposeCardResponse answer;
    answer.heroId = request.heroId;
    answer.getCardList = grantYield(player, hero->strengthenLv > 0
                                                ? Price(thing(Constant::CARD_TYPE_HERO, hero->dataId, copies))
                                                : Price(plain->decomPoseData));
    player.send(answer);
}

void onDecomposeScroll(Player& player, const talvek::CDecomposeEquipScrollRequest& request) {
    const std::int32_t held = player.amountOf(Constant::CARD_TYPE_EQUIP_SCROLL, request.equipScrollId);
    if (held <= 0) return refuseDecomposition(player, SDecomposeCode::DECOMPOSE_EQUIPSCROLL_NOT_EXIST);
    const auto design = DecomposeManager::instance().readDecomposeEquipScrollData(request.equipScrollId);
    if (!design) return refuseDecomposition(player, SDecomposeCode::EQUIPSCROLL_IS_CAN_NOT_DECOMPOSE);

    // The same count goes into the payment and the yield: with 4 scrolls held, decomposing all
    // pays 4 and uses 4 as the factor for the yield. It is never more than `held`, which is at
    // least 1 here.
    const std::int32_t times = request.isDecomposeAll ? held : 1;
    player.pay(thing(Constant::CARD_TYPE_EQUIP_SCROLL, request.equipScrollId, times));
    talvek::SDecomposeEquipScrollResponse answer;
    answer.equipScrollId = request.equipScrollId;
    answer.isDecomposeAll = request.isDecomposeAll;
    answer.getCardList = grantYield(player, Price(design->decomPoseData, times));
    player.send(answer);
}

}  // namespace

SANDBOX_FEATURE(Fragments, handlers) {
    handlers.on(&onCompose);
    handlers.on(&onComposeAll);
    handlers.on(&onDecomposeHero);
    handlers.on(&onDecomposeScroll);
}

}  // namespace sandbox
