/*
 * Builds the texts of a classic match by turning types, letters and steps into translation keys,
 * which `IBabel` looks up. Small helpers put the common prefix before a key, and `Info` also
 * chooses between the free and the restricted wording. The class is visible only in here; `Bind`
 * offers it to the injector as the one shared `IGameLocalizer`. The overrides are private, so
 * callers reach them through that interface.
 */
#include "match/localizers/GameLocalizer.h"

#include "core/localizers/ITypeLocalizer.h"
#include "engine/inject/Injected.h"
#include "engine/inject/Injector.h"
#include "framework/i18n/IBabel.h"

namespace Match::Localizers {

namespace {

constexpr const char* Actions = "match.classic.required_actions.";

class GameLocalizer : public IGameLocalizer, public Injectable {
  std::string AdditionalTitle(const std::string& type) const override { return Addon(type + ".title"); }
  std::string AdditionalInfo(const std::string& type) const override { return Addon(type + ".info"); }
  std::string TacticalFoulInfo(const Models::RegularEvalResult& result, int lead) const override {
    // `both` must be asked first: `i_fouled` looks only at the committer, so when both have
    // fouled, the player recorded as victim would get the victim's text. Without a foul record the
    // role also ends up as "victim", so ask for this text only when there is a foul.
    const bool both = result.tactical_foul() && result.tactical_foul()->both_fouled;
    const std::string role = both ? "both" : result.i_fouled() ? "committer" : "victim";
    return Babel->Get("match.classic.eval.regular.result.foul." + role, "lead", lead);
  }
  std::string TeamScore(int score) const override { return std::to_string(score); }
  std::string SubstituteInfo(SubstituteStep step) const override {
    if (step == SubstituteStep::Out) return Action("pick_sub.out_info");
    if (step == SubstituteStep::In) return Action("pick_sub.in_info");
    if (step == SubstituteStep::Spent) return Action("pick_sub.spent_info");
    // Only `To` and `None` are left here, and `None` has no text.
    return step == SubstituteStep::To ? Action("pick_sub.to_info") : "";
  }
  std::string PickCardInfo(const std::string& restricted) const override {
    return Info("pick_card", restricted);
  }
  std::string PickAodInfo(const std::string& restricted, const std::string& missingAddon) const override {
    // A missing add-on goes before the restriction: the text then names the add-on and
    // `restricted` is ignored.
    if (missingAddon.empty()) return Info("pick_aod", restricted);
    // The prefix is a plain char pointer and cannot be added to a literal, hence the
    // `std::string`. `Action` and `Info` need none, as their other operand is a string already.
    return Babel->Get(std::string(Actions) + "pick_aod.info_missing", "addon", AdditionalTitle(missingAddon));
  }
  std::string PickPenaltyShooterInfo() const override { return Action("pick_penalty_shooter.info"); }
  std::string SubstituteTitle() const override { return Action("pick_sub.title"); }
  std::string PickCardTitle() const override { return Action("pick_card.title"); }
  std::string PickAodTitle() const override { return Action("pick_aod.title"); }
  std::string PickPenaltyShooterTitle() const override { return Action("pick_penalty_shooter.title"); }
  std::string BusyInfo(const std::string& type) const override {
    // An empty type would ask for a key that ends in a dot, so it gets no lookup at all.
    return type.empty() ? "" : Babel->Get("match.classic.state.busy." + type);
  }
  std::string PublicChat(int message) const override {
    // The number becomes part of the key: message 3 reads `chat.public.messages.msg3`.
    return Babel->Get("chat.public.messages.msg" + std::to_string(message));
  }
  std::string PickOpponentCardTitle(const std::string& type) const override {
    return Opponent(type + ".title");
  }
  std::string PickOpponentCardInfo(const std::string& type) const override {
    return Opponent(type + ".info");
  }

  std::string Addon(const std::string& key) const {
    return Babel->Get("match.classic.pick_aod.additional." + key);
  }
  std::string Action(const std::string& key) const { return Babel->Get(Actions + key); }
  // Spelt with three p, because downloaded texts use this key.
  std::string Opponent(const std::string& key) const { return Action("pick_oppponent_card." + key); }
  std::string Info(const std::string& action, const std::string& restricted) const {
    if (restricted.empty()) return Action(action + ".info");
    // For `pick_card` and the letter "A" the key is
    // `match.classic.required_actions.pick_card.info_restricted`, and its `aod` placeholder gets
    // the localized name of the letter, not the letter itself.
    return Babel->Get(Actions + action + ".info_restricted", "aod", TypeLocalizer->CardValueType(restricted));
  }

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

}  // namespace

void Bind(Injector& injector) { injector.Bind<IGameLocalizer>().To<GameLocalizer>().AsSingleton(); }

}  // namespace Match::Localizers
