#pragma once

#include "cards/shared/views/CardPicker.h"
#include "core/services/ICardRepository.h"

// What the parts of the line-up editor and of the training screen have in common.
namespace Collection {

using Cards = List<std::shared_ptr<Core::Models::Card>>;

// The cards with these ids that the catalogue knows, in the order of the ids.
inline Cards KnownCards(const Core::Services::ICardRepository& catalogue, const std::vector<int>& ids) {
  return catalogue.GetMultiple(ids).FindAll([](const auto& card) { return card != nullptr; });
}

// The card picker of one part of a screen. The picker isn't a child of the screen, so the part has to remove it.
class OwnPicker {
 public:
  using Payload = Shared::Views::CardPicker::Payload;
  using CardPointer = Shared::Views::CardPointer;

  // The answer for a picker's payload: it removes the picker and, unless the player has only closed it, hands on his
  // card or none.
  Payload::Answer Answer(std::function<void(const CardPointer&)> onPick) {
    return {lifetime, [this, onPick](const Shared::Views::CardPicker::Pick& pick) {
              Remove();
              if (!pick.Aborted) onPick(pick.Card);
            }};
  }
  void Show(Payload payload, const CardPointer& current) {
    Remove();
    picker = &Shared::Views::CardPicker::PickCardExplorerView::CreateInstance();
    picker->Init(std::move(payload), current);
  }
  void Remove() {
    if (const auto open = std::exchange(picker, {})) open->Remove();
  }

 private:
  Lifetime lifetime;
  Ref<Shared::Views::CardPicker::PickCardExplorerView> picker;
};

}  // namespace Collection
