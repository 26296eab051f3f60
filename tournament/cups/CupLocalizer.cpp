/*
 * Turns cups, join states and seconds into the texts that players read. Keys are put together from
 * a fixed part and a brand, a world or a reason, and Babel supplies the words. A single table of
 * sections answers both whether a screen blocks joining and why, so the two answers can't drift
 * apart. Other code reaches the class through ICupLocalizer, which Bind registers.
 */
#include "tournament/cups/CupLocalizer.h"

#include "core/controllers/RealtimeControllers.h"
#include "core/localizers/ITypeLocalizer.h"
#include "core/localizers/TimeLocalizer.h"
#include "engine/inject/Injector.h"
#include "framework/i18n/IBabel.h"

namespace Tournament::Localizers {

namespace {

constexpr int SecondsPerMinute = 60, SecondsPerHour = 3600, ExactSeconds = 600;

// The second value ends the key "cup_reminder.menu.state.blocked_by_", so a new reason needs a
// text under that key.
constexpr std::pair<std::string_view, const char*> BlockingSections[] = {
    {"Cup", "cup"},
    {"PreMatch", "match"},
    {"GameLobby", "match"},
    {"Game", "match"},
    {"Evolution.Game", "match"},
    {"HeadToHead.Game", "match"},
    {"MatchFinished", "match"},
    {"EditEmblem", "unsaved_changes"},
    {"EditOrCreateLineup", "unsaved_changes"},
    {"Deckbuilding", "unsaved_changes"},
    {"SwapMarket.EditOrCreate", "unsaved_changes"},
    {"CodeObjectiveSingleItem", "codes"},
    {"CodeObjectiveMultipleItems", "codes"}};

// Compares whole names, so "Evolution.Game" needs a row of its own beside "Game". Null means that
// the section doesn't block.
const char* BlockedBy(std::string_view section) {
  for (const auto& [name, reason] : BlockingSections)
    if (name == section) return reason;
  return nullptr;
}

class CupLocalizer : public ICupLocalizer, public Injectable {
  std::string JoinState(Services::CupJoinState state) const override {
    using enum Services::CupJoinState;
    if (state == CupTypeNotSupported) return Babel->Get("cups_lobby.cups.item.invalid_cup_type");
    // A violated restriction gives an empty text, just like a cup that can be joined.
    return state == CupFull ? Babel->Get("cups_lobby.cups.item.already_started") : "";
  }
  std::string Brand(const std::string& cupBrand) const override { return Babel->Get("type.cup." + cupBrand); }
  std::string Players(const Models::Cup& cup) const override {
    const std::string users = TypeLocalizer->HumanNumber(cup.num_users());
    const int places = cup.config()->max_users();
    // A maximum of 0 or less counts as no limit, and the number of users stands alone: "5" instead
    // of "5/8".
    return places > 0 ? users + "/" + TypeLocalizer->HumanNumber(places) : users;
  }
  Qel::UI::Tooltip::TooltipInfo Info(const Models::Cup& cup) const override {
    const std::string brand = cup.config()->cup_brand();
    return {Brand(brand), Babel->Get("cups_lobby.cups.item.tip." + brand)};
  }
  std::string ClassicCountdownText(int seconds) const override { return Hint("main_menu.classic.", seconds); }
  std::string EvolutionCountdownText(int seconds) const override {
    return Hint("main_menu.evolution.", seconds);
  }
  // Below ten minutes it counts to the second, so 125 gives "2:05". From there on it rounds down
  // to minutes, and from an hour on to hours, with the minutes if asked for.
  std::string ShortCountdownText(int seconds, bool showMinutes) const override {
    if (seconds <= 0) return "0:00";
    if (seconds < ExactSeconds) {
      const int rest = seconds % SecondsPerMinute;
      return std::to_string(seconds / SecondsPerMinute) + (rest < 10 ? ":0" : ":") + std::to_string(rest);
    }
    // Takes the minutes within the hour: 4500 % 3600 is 900, and 900 / 60 is 15. Below an hour
    // these are all the minutes.
    const std::string minutes =
        Babel->Get("cup_reminder.countdown.minutes", "minutes", seconds % SecondsPerHour / SecondsPerMinute);
    if (seconds < SecondsPerHour) return minutes;
    const std::string hours = Babel->Get("cup_reminder.countdown.hours", "hours", seconds / SecondsPerHour);
    return showMinutes ? hours + " " + minutes : hours;
  }
  std::string JoinInfoShort() const override { return JoinInfo("cup_reminder.cups_lobby.info"); }
  std::string JoinInfoMedium() const override { return JoinInfo("cup_reminder.menu.cup.wait_for"); }
  std::string JoinInfoLong() const override { return JoinInfo("cup_reminder.menu.state.default"); }
  std::string JoinBlockedStateBySection(std::string_view currentSection) const override {
    const char* reason = BlockedBy(currentSection);
    return reason ? Babel->Get(std::string("cup_reminder.menu.state.blocked_by_") + reason) : "";
  }

  std::string Hint(const std::string& world, int seconds) const {
    // Only -1 means that no cup is coming. A countdown of 0 still goes to the text with the time.
    if (seconds == -1) return Babel->Get(world + "hint_cups_empty");
    return Babel->Get(world + "hint_cups_start", "countdown", TimeLocalizer->Countdown(seconds));
  }
  // The three lengths differ in their key alone and share the configured minutes, so they can't
  // contradict each other.
  std::string JoinInfo(const char* key) const {
    return Babel->Get(key, "minutes", GameConfigController->Config().cup_join_minutes());
  }

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Core::Localizers::ITimeLocalizer> TimeLocalizer{this};
};

}  // namespace

// A free function, so callers need no injector to ask.
bool BlocksJoining(std::string_view section) { return BlockedBy(section) != nullptr; }

void Bind(Injector& injector) { injector.Bind<ICupLocalizer>().To<CupLocalizer>().AsSingleton(); }

}  // namespace Tournament::Localizers
