#pragma once

#include <string>
#include <string_view>

namespace Onboarding::Phases {

enum class PhaseManagerIDs { ClassicMainMenu, UserInfo, CreateClassicAIMatch };

inline constexpr std::string_view InitialPhase = "Initial";

// Where the tour of one screen goes on. A phase that is set counts from the next visit, when it is fetched again.
class Phase {
 public:
  bool IsIn(std::string_view name) const { return phase == name && !isInTransit; }
  void Set(std::string_view name) {
    phase = name;
    isInTransit = true;
  }
  bool isInTransit = false;

 private:
  std::string phase{InitialPhase};
};

// The phases last as long as the player is signed in; the server knows nothing of them.
class IPhaseManager {
 public:
  virtual ~IPhaseManager() = default;
  virtual Phase& GetPhase(PhaseManagerIDs id) = 0;  // the same object each time
};

}  // namespace Onboarding::Phases
