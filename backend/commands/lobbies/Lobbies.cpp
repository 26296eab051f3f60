/*
 * Registers the commands that lead a player into an ordinary match. Matchmaking commands go to the
 * `Lobby` whose room the player is in, which pairs him and pushes its state. For a match against a
 * chosen computer player, the client names a game type and a strength, and the match starts at
 * once through the same `Lobby::StartMatch`. The lobbies live in one `Lobbies` feature of the
 * server, to which the command handlers keep references.
 */
#include <algorithm>
#include <ranges>

#include "backend/GameServer.h"
#include "backend/commands/Onboarding.h"
#include "backend/commands/lobbies/Lobby.h"
#include "backend/commands/match/Classic.h"
#include "backend/commands/match/HeadToHead.h"

// The ways into an ordinary match: through a lobby, or against a computer player of one's choice.
namespace Backend {

namespace {

constexpr Strength Choices[] = {Strength::Rookie, Strength::Regular, Strength::Champion};

// A lobby's uid is its game type.
struct Lobbies {
  explicit Lobbies(GameServer& server) {
    // The lambda leaves out the optional second argument of `StartClassicMatch`, whose own pointer
    // therefore wouldn't fit `Lobby::Start`.
    all.emplace_back(server, "unlimited", Mode::Classic, [](MatchSetup match) { StartClassicMatch(match); });
    all.emplace_back(server, "head_to_head", Mode::HeadToHead, StartHeadToHead);
  }
  Lobby& For(const std::string& gameType) {
    const auto found = std::ranges::find(all, gameType, &Lobby::gameType);
    if (found == all.end()) Refuse("lobby.closed");
    return *found;
  }
  // Matchmaking commands name no lobby, so the room that the player is in decides.
  Lobby& Around(const Player& player) {
    for (Lobby& lobby : all)
      if (player.Server().rooms.Has(lobby.room, player)) return lobby;
    Refuse("lobby.not_inside");
  }
  // A list, because each lobby hands its own address to the callbacks of its room and must not
  // move.
  std::list<Lobby> all;
};

// Always the same computer player for a strength, so that the player meets the emblem that he has chosen, but not his
// own team. The last one in the list, because the saga uses the first ones.
Player Opponent(const Player& player, Strength strength) {
  const auto latestFirst = std::views::reverse(ComputerPlayers());
  const auto isSuitable = [&, own = player.HomeClub()](const ComputerPlayer& computer) {
    return computer.strength == strength && computer.club != own;
  };
  // Relies on the list having, for each strength on offer, a computer player from a club other
  // than the player's own.
  return {player.Server(), std::ranges::find_if(latestFirst, isSuitable)->uid};
}

void AddMatchmaking(GameServer& server, Lobbies& lobbies) {
  server.On("GameLobbies.Get", [&lobbies](Call& call) {
    ValueList list;
    for (const Lobby& lobby : lobbies.all)
      list.Add(ValueDictionary{
          {"lobby_uid", lobby.gameType}, {"room_name", lobby.room}, {"game_type", lobby.gameType}});
    call.Answer({{"game_lobbies", list}});
  });
  server.On("GameLobbies.CanEnter", [&lobbies](Call& call) {
    lobbies.For(call.Text("lobby_uid")).Admit(call.player);
    call.Answer({{"can_enter", true}});
  });
  constexpr std::pair<const char*, void (Lobby::*)(const Player&)> Requests[] = {
      {"Lobby.Matchmaking.Request", &Lobby::Request},
      {"Lobby.Matchmaking.Abort", &Lobby::Abort},
      {"Lobby.Matchmaking.ConfirmMatch", &Lobby::Confirm}};
  for (const auto& [command, request] : Requests) {
    server.On(command, [&lobbies, request = request](Call& call) {
      // The answer is empty. What the player needs to know follows as a push from `Lobby::Tell`.
      call.Answer();
      (lobbies.Around(call.player).*request)(call.player);
    });
  }
}

void AddChoiceOfComputer(GameServer& server, Lobbies& lobbies) {
  server.On("Match.Pre.AvailableAis", [](Call& call) {
    ValueList ais;
    for (const Strength strength : Choices) {
      const Player ai = Opponent(call.player, strength);
      ais.Add(ValueDictionary{
          {"ai_uid", NameOf(strength)}, {"name", ai.Name()}, {"emblem", ai.User().At("emblem")}});
    }
    call.Answer({{"ais", ais}});
  });
  server.On("Match.Pre.CreateVsAi", [&lobbies](Call& call) {
    const Lobby& lobby = lobbies.For(call.Text("game_type"));
    // The client's `ai_uid` is the name of a strength and not a player's uid. `Opponent` finds the
    // computer player again by the same rule that filled the list of choices.
    const auto* strength =
        std::ranges::find(Choices, call.Text("ai_uid"), [](Strength one) { return NameOf(one); });
    if (strength == std::end(Choices)) Refuse("lobby.unknown_opponent");
    call.Answer();
    lobby.StartMatch(call.player, Opponent(call.player, *strength),
                     IsPastTour(call.player) ? Occasion::ChosenComputer : Occasion::OnlyComputer);
  });
}

}  // namespace

void AddLobbies(GameServer& server) {
  Lobbies& lobbies = server.Feature<Lobbies>();
  AddMatchmaking(server, lobbies);
  AddChoiceOfComputer(server, lobbies);
}

}  // namespace Backend
