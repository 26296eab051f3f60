/*
 * Holds the players, their slots and their teams, and turns nested raw data into models before the
 * base class stores it. Slots are kept apart in a table by number with a signal of its own, while
 * "busy" and "pick" stay among the model's values. Lookups by uid go through team A first, then
 * team B.
 */
#include "match/models/Players.h"

namespace Match::Models {

void Slot::Update(ApiObject data) {
  Nest<Core::Models::CardImage>(data, "back");
  EventModel::Update(std::move(data));
}

void SlotList::Reset(const List<std::shared_ptr<Slot>>& slots) {
  table.clear();
  for (const auto& slot : slots) table[slot->slot()] = slot;
  ChangeSignal.Dispatch();
}

void SlotList::Add(std::shared_ptr<Slot> slot) {
  // Read before the move, which leaves `slot` null.
  const int number = slot->slot();
  table[number] = std::move(slot);
  ChangeSignal.Dispatch();
}

void SlotList::ForEach(const std::function<void(const std::shared_ptr<Slot>&)>& action) const {
  for (const auto& [number, slot] : table) action(slot);
}

std::shared_ptr<Slot> SlotList::Find(int number) const {
  const auto found = table.find(number);
  return found == table.end() ? nullptr : found->second;
}

bool SlotList::IsEmptySlot(int number) const {
  const auto slot = Find(number);
  return !slot || slot->is_empty();
}

void Busy::Update(ApiObject data) {
  Nest<Core::Models::Countdown>(data, "cd");
  EventModel::Update(std::move(data));
}

void Player::Update(ApiObject data) {
  Nest<Busy>(data, "busy");
  Nest<Pick>(data, "pick");
  // An explicit null overwrites the value of the previous update, which a missing key would leave
  // standing.
  for (const char* name : {"busy", "pick", "trainer_id"})
    if (!data.Has(name)) data[name] = nullptr;
  if (data.Has("slots")) {
    NestAll<Slot>(data, "slots");
    // This dispatches before the base update below, so a listener called from here still reads the
    // former busy and pick.
    slotList.Reset(data.Get("slots").As<List<std::shared_ptr<Slot>>>());
  }
  data.Remove("slots");
  EventModel::Update(std::move(data));
}

PlayerList::Item PlayerList::Find(std::string_view uid) const {
  return items.Find([&](const Item& player) { return player->user_uid() == uid; });
}

UserList::Item UserList::Find(std::string_view uid) const {
  return items.Find([&](const Item& user) { return user->uid() == uid; });
}

void Team::Init(const std::vector<std::string>& userUids) {
  playerList.Clear();
  // The players are new objects that know only their uid; pointers to earlier ones no longer
  // belong to the team.
  for (const std::string& uid : userUids) playerList.Add(Make<Player>({{"user_uid", uid}}));
  NotifyChange("players");
}

std::shared_ptr<Player> TeamList::FindPlayer(std::string_view uid) const {
  const auto player = TeamA->FindPlayer(uid);
  return player ? player : TeamB->FindPlayer(uid);
}

List<std::shared_ptr<Player>> TeamList::OtherPlayersFor(std::string_view uid) const {
  auto others = TeamA->players().Items();
  others.AddRange(TeamB->players().Items());
  // For an unknown uid this looks for null, which matches nobody, so everyone is returned.
  others.Remove(FindPlayer(uid));
  return others;
}

}  // namespace Match::Models
