#pragma once

#include "core/services/ICardRepository.h"
#include "match/controllers/classic/GameController.h"
#include "match/stores/GameStore.h"

// What the actions do to a store. An action that makes a pick shows the result at once and ends that pick; the server's
// next state rebuilds everything. The controller and the catalogue must outlast every dispatch.
namespace Match::Reducers::Game {

// The reducer for every gesture on the own half.
Stores::GameStore::Reducer ForMe(Controllers::Classic::GameController& controller, const Models::Player& me,
                                 const Core::Services::ICardRepository& cards);
// Mirrors the opponent; his cards can only be scouted.
Stores::GameStore::Reducer ForOther(Controllers::Classic::GameController& controller,
                                    const Models::Player& other,
                                    const Core::Services::ICardRepository& cards);

}  // namespace Match::Reducers::Game
