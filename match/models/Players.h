#pragma once

#include <functional>
#include <map>
#include <optional>

#include "core/models/CardImage.h"
#include "core/models/Countdown.h"
#include "core/models/User.h"
#include "framework/models/Collection.h"
#include "framework/models/EventModel.h"

// The mirror of a running match: who plays, and what lies in front of him. Only the game controller writes it.
namespace Match::Models {

// A face-down card has a back and no id.
struct Slot : Qel::Models::EventModel {
  int slot() const { return Val("slot", 0); }
  std::optional<int> card_id() const { return (*this)["card_id"].If<int>(); }
  std::shared_ptr<Core::Models::CardImage> back() const {
    return Val<std::shared_ptr<Core::Models::CardImage>>("back", nullptr);
  }
  std::optional<int> combo_indicator() const { return (*this)["combo_indicator"].If<int>(); }
  bool has_combo_indicator() const { return combo_indicator().has_value(); }
  bool revealed() const { return Val("revealed", false); }
  bool is_empty() const { return !card_id() && !back(); }

  void Update(ApiObject data) override;
};

class SlotList {
 public:
  Signal<> ChangeSignal;

  // Of two slots with the same number, the later one stays.
  void Reset(const List<std::shared_ptr<Slot>>& slots);
  void Add(std::shared_ptr<Slot> slot);  // replaces the slot with the same number
  void ForEach(const std::function<void(const std::shared_ptr<Slot>&)>& action) const;  // by number
  std::shared_ptr<Slot> Find(int number) const;                                         // or none
  bool IsEmptySlot(int number) const;

 private:
  std::map<int, std::shared_ptr<Slot>> table;
};

struct BusyType {
  static constexpr const char* PICK_CARD = "pick_card";
  static constexpr const char* SUBSTITUTE = "substitute";
  static constexpr const char* RECONNECT = "reconnect";
};

// Why the match waits for a player, and for how long.
struct Busy : Qel::Models::EventModel {
  std::shared_ptr<Core::Models::Countdown> cd() const {
    return Val<std::shared_ptr<Core::Models::Countdown>>("cd", nullptr);
  }
  std::string type() const { return Val("type", BusyType::PICK_CARD); }

  void Update(ApiObject data) override;
};

// What a player has put into this round.
struct Pick : Qel::Models::EventModel {
  const std::vector<int>& slots() const { return Get<std::vector<int>>("slots"); }
  std::string aod() const { return Val("aod", "A"); }
  bool used_modification() const { return Val("used_mod", false); }
};

class Player : public Qel::Models::EventModel {
 public:
  std::string user_uid() const { return Val("user_uid", ""); }
  SlotList& slots() { return slotList; }
  const SlotList& slots() const { return slotList; }
  std::shared_ptr<Busy> busy() const { return Val<std::shared_ptr<Busy>>("busy", nullptr); }
  bool is_busy() const { return busy() != nullptr; }
  std::shared_ptr<Pick> pick() const { return Val<std::shared_ptr<Pick>>("pick", nullptr); }
  bool has_pick() const { return pick() != nullptr; }
  int trainer_id() const { return Val("trainer_id", -1); }
  bool has_trainer_id() const { return trainer_id() != -1; }
  std::optional<int> hovered_slot() const { return (*this)["hovered_slot"].If<int>(); }
  void SetHoveredSlot(int slot) { Set("hovered_slot", slot); }

  // Data without slots leaves them as they are. Data without "busy", "pick" or "trainer_id" removes these.
  void Update(ApiObject data) override;

 private:
  SlotList slotList;
};

struct PlayerList : Qel::Models::Collection<Player> {
  using Collection::Collection;
  Item Find(std::string_view uid) const;  // or none
};

struct UserList : Qel::Models::Collection<Core::Models::User> {
  Item Find(std::string_view uid) const;  // or none
};

class Team : public Qel::Models::EventModel {
 public:
  int score() const { return Val("score", 0); }
  void SetScore(int score) { Set("score", score); }
  const PlayerList& players() const { return playerList; }

  void Init(const std::vector<std::string>& userUids);
  std::shared_ptr<Player> FindPlayer(std::string_view uid) const { return playerList.Find(uid); }
  bool HasPlayer(std::string_view uid) const { return FindPlayer(uid) != nullptr; }

 private:
  PlayerList playerList;
};

struct TeamList {
  const std::shared_ptr<Team> TeamA = Make<Team>(), TeamB = Make<Team>();

  std::shared_ptr<Player> FindPlayer(std::string_view uid) const;  // or none
  List<std::shared_ptr<Player>> OtherPlayersFor(std::string_view uid) const;
};

struct Round : Qel::Models::EventModel {
  int number() const { return Val("number", 0); }
  int total() const { return Val("total", 0); }  // 0 if the server doesn't say
  bool is_last() const { return number() > 0 && number() == total(); }
  void SetNumber(int number) { Set("number", number); }
  void SetTotal(int total) { Set("total", total); }
};

struct Settings : Qel::Models::EventModel {
  bool can_surrender() const { return Val("can_surrender", false); }
  void SetCanSurrender(bool can) { Set("can_surrender", can); }
};

}  // namespace Match::Models
