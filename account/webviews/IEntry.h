#pragma once

#include <string>

namespace WebViews {

// Opens pages inside the game. The server gives most addresses; a page without one leads to the web site.
class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void EnterGenericUrl(const std::string& url, const std::string& title) = 0;
  virtual void EnterSignup() = 0;
  // A page that the server asks a player to sign up on. It may sign him in.
  virtual void EnterSignup(const std::string& specialSignupUrl) = 0;
  virtual void EnterSurvey() = 0;
  virtual void EnterHelp() = 0;
  virtual void EnterHeadToHeadHelp() = 0;
  virtual void EnterRealityHelp() = 0;
  virtual void EnterEvolutionHelp() = 0;
  virtual void EnterPrizes() = 0;
  virtual void EnterPrizesCollection() = 0;
  virtual void EnterPrizesCups() = 0;
  virtual void EnterPrizesEvolution() = 0;
  virtual void EnterPrizesReality() = 0;
  virtual void EnterPrizesPremium() = 0;
  virtual void EnterPrizesDivisions() = 0;
  virtual void EnterProfile() = 0;
  virtual void EnterNews() = 0;
  virtual void EnterSuggestYoutubeChannel() = 0;
  virtual void EnterRevealDateOfBirth() = 0;
  virtual void EnterContestRules() = 0;
  virtual void EnterPremiumContest() = 0;
  virtual void EnterClassicContest() = 0;
  virtual void EnterHeadToHeadContest() = 0;
  virtual void EnterRealityContest() = 0;
  virtual void EnterEvolutionContest() = 0;
  virtual void EnterBinderContest() = 0;
  virtual void EnterProLeagueRules() = 0;
};

}  // namespace WebViews
