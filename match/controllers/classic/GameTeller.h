#pragma once

#include "framework/remote/ScopedRealtimeApi.h"
#include "match/models/PickAoD.h"

namespace Match::Controllers::Classic {

// Sends the player's requests. It checks nothing and waits for no answer: the server reacts with its next state.
class GameTeller {
 public:
  explicit GameTeller(std::shared_ptr<Qel::Remote::ScopedRealtimeApi> api) : api(std::move(api)) {}

  void Initialize();
  void Ready();
  void Surrender();
  void HoverSlot(int slot);
  void PickCard(int slot);
  void PickAoD(const Models::PickAoD& pick);
  void AbortAoD();
  // Asks for the card's values with these add-ons, by default without any.
  void PreviewPickEffect(const Models::PickAdditionals& additionals = {{"", -1}});
  void PickPenaltyShooter(int slot);
  void PickOpponentCard(int slot);
  void PickSubstitute(int outSlot, int fromSlot, int toSlot);
  void RoundEvalReady();

 private:
  std::shared_ptr<Qel::Remote::ScopedRealtimeApi> api;
};

}  // namespace Match::Controllers::Classic
