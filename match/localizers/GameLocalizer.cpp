#include "match/localizers/GameLocalizer.h"

namespace Match::Localizers {

namespace {
constexpr const char* Actions = "match.classic.required_actions.";
}

std::string GameLocalizer::TacticalFoulInfo(const Models::RegularEvalResult& result, int lead) const {
  const bool both = result.tactical_foul() && result.tactical_foul()->both_fouled;
  const std::string role = both ? "both" : result.i_fouled() ? "committer" : "victim";
  return Babel->Get("match.classic.eval.regular.result.foul." + role, "lead", lead);
}

std::string GameLocalizer::SubstituteInfo(SubstituteStep step) const {
  if (step == SubstituteStep::Out) return Action("pick_sub.out_info");
  if (step == SubstituteStep::In) return Action("pick_sub.in_info");
  if (step == SubstituteStep::Spent) return Action("pick_sub.spent_info");
  return step == SubstituteStep::To ? Action("pick_sub.to_info") : "";
}

std::string GameLocalizer::PickAodInfo(const std::string& restricted, const std::string& missingAddon) const {
  if (missingAddon.empty()) return Info("pick_aod", restricted);
  return Babel->Get(std::string(Actions) + "pick_aod.info_missing", "addon", AdditionalTitle(missingAddon));
}

std::string GameLocalizer::BusyInfo(const std::string& type) const {
  return type.empty() ? "" : Babel->Get("match.classic.state.busy." + type);
}

std::string GameLocalizer::PublicChat(int message) const {
  return Babel->Get("chat.public.messages.msg" + std::to_string(message));
}

std::string GameLocalizer::Addon(const std::string& key) const {
  return Babel->Get("match.classic.pick_aod.additional." + key);
}

std::string GameLocalizer::Action(const std::string& key) const { return Babel->Get(Actions + key); }

// Downloaded texts spell the key like this, too.
std::string GameLocalizer::Opponent(const std::string& key) const {
  return Action("pick_oppponent_card." + key);
}

std::string GameLocalizer::Info(const std::string& action, const std::string& restricted) const {
  if (restricted.empty()) return Action(action + ".info");
  return Babel->Get(Actions + action + ".info_restricted", "aod", TypeLocalizer->CardValueType(restricted));
}

}  // namespace Match::Localizers
