#pragma once

#include "sandbox/account.h"
#include "sandbox/session.h"
#include "sandbox/things.h"

namespace talvek {
struct Lineup;
struct UserData;
struct VipAddPurchaseTimes;
}  // namespace talvek

namespace sandbox {

// A player under the game's rules: online, away, or one of the server's own lords. It is only a handle on an
// account, cheap to copy; all state is in `info`, the record that goes out at login. It shares no code with
// the client's `User`, so that the two check each other.
class Player {
  public:
    Player(GameServer& server, std::shared_ptr<Account> account);  // the account has a player

    GameServer& server() const { return *server_; }
    Account& account() const { return *account_; }
    talvek::SUserInfo& info() const { return *account_->user; }
    template <class Memory>
    Memory& memory() const {
        return account_->memory<Memory>();
    }
    bool operator==(const Player&) const = default;

    // Messages to a player who isn't online are dropped. A push waits until the request at hand, whoever's it
    // is, has its answer.
    bool isOnline() const { return session() != nullptr; }
    template <class Message>
    void send(Message message) const {
        if (const auto line = session()) line->send(message);
    }
    template <class Message>
    void push(Message message) const {
        if (const auto line = session()) line->push(std::move(message));
    }

    // Paying. Cards are taken from the spare ones, the idlest first.
    std::int32_t amountOf(std::int32_t type, const std::string& designId = {}) const;  // of cards: the spare
    Payment canPay(const Price& price) const;
    Payment pay(const Price& price);  // all or nothing

    // Getting. Currencies stop at their caps, energy at the player's maximum.
    enum class Amount { fixed, drawn };  // `amountMax`, or by chance from `amountMin` on
    Granted grant(const talvek::RewardData& reward, Amount amount = Amount::fixed);
    std::vector<Granted> grant(const std::vector<std::shared_ptr<talvek::RewardData>>& rewards);
    // What the client has been promised already, such as a drop: its cards get the uuids that it names.
    void grant(const talvek::SRewardInfo& promised);
    // Books come without team properties. This draws them, for answers that can tell them to the client.
    void drawTeamProperties(Granted& books);

    // Progress.
    const talvek::UserData& rules() const;
    // Each level brings energy, and runs `Moment::levelUp`. Returns what was gained: nothing at the last
    // level.
    std::int32_t gainExperience(std::int32_t gain);
    std::int32_t energyMax() const;
    const talvek::VipAddPurchaseTimes& vipAllowance() const;  // what the VIP level allows on top

    // Cards; null when the player has no card of that uuid. Guards and what they wear are found in their
    // master.
    std::shared_ptr<talvek::SHeroInfo> hero(const std::string& id) const;
    std::shared_ptr<talvek::SHeroInfo> masterOf(const std::string& guardId) const;
    std::shared_ptr<talvek::SHeroInfo> heroOrGuard(const std::string& id) const;
    std::shared_ptr<talvek::SEquipInfo> equip(const std::string& id) const;
    std::shared_ptr<talvek::SUserArtOfWarBook> book(const std::string& id) const;
    // Those outside the lineup, the idlest first: heroes of resting formations and masters of guards come
    // last, the least developed before others.
    std::vector<std::string> spareCards(std::int32_t type, const std::string& designId) const;
    bool isBagFull(std::int32_t cardType) const;

    void add(std::shared_ptr<talvek::SHeroInfo> card);  // enters it in the handbook as well
    void add(std::shared_ptr<talvek::SEquipInfo> card);
    void add(std::shared_ptr<talvek::SUserArtOfWarBook> card);
    void removeCard(const std::string& id);  // of any kind; the places where it stood become empty
    // The card takes the place of the old one: in the bag or with its master, and in every formation.
    void replace(std::string oldId, std::shared_ptr<talvek::SHeroInfo> card);
    void replace(std::string oldId, std::shared_ptr<talvek::SEquipInfo> card);
    void replace(std::string oldId, std::shared_ptr<talvek::SUserArtOfWarBook> card);
    void addToHandbook(const std::string& heroDesignId);

    // The lineup. Handlers write `heroSlots`, `equipSlots` and `equippedBooks` of `info`, which always have
    // all slots, and in each all places for equipment. After each request the server brings the current
    // formation and the battle order in step with them, and tells the client.
    static constexpr std::int32_t slots = 5, leaderSlot = 2, placesForEquips = 3;
    static bool isSlot(std::int32_t slot) { return slot >= 0 && slot < slots; }
    std::int32_t slotOf(const std::string& cardId) const;  // of any kind; -1 outside the lineup
    bool isInAnyFormation(const std::string& cardId) const;
    std::shared_ptr<talvek::SBattleArrayInfo> lineupAsFormation() const;
    void switchToFormation(std::int32_t type);  // one that is open
    std::int32_t commandingLimit() const;
    std::int32_t commandingOf(const std::vector<std::string>& heroIds) const;
    talvek::Lineup lineup() const;  // with all attributes worked out
    std::int32_t fightingNumber() const;
    void describeTeam(talvek::SUserDetailBase& detail) const;  // for whoever looks at this player

  private:
    friend GameServer;
    void regenerateEnergy();
    void keepFormationInStep();

    std::shared_ptr<Session> session() const;
    void change(std::int32_t type, const std::string& designId, std::int64_t difference);
    void addCard(const talvek::RewardData& reward, const std::string& id);
    void renameInFormations(const std::string& oldId, const std::string& newId);

    GameServer* server_;
    std::shared_ptr<Account> account_;
};

}  // namespace sandbox
