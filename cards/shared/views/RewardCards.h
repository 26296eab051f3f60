#pragma once

#include "cards/shared/views/FlatCards.h"
#include "core/services/ICardRepository.h"
#include "framework/ui/ViewHelper.h"

namespace Shared::Views {

// Empties the holder and fills it with one copy of the prefab for each card, whose `Mapping` has the field `Card`.
template <class Mapping, class Ids>
void ShowRewardCards(Object& holder, const Field<Template>& prefab, const Ids& ids,
                     Core::Services::ICardRepository& cards) {
  Qel::UI::ViewHelper::EmptyTransform(holder.transform);
  for (const int id : ids) {
    const Object& place = Qel::UI::ViewHelper::AddChild(&holder.transform, prefab);
    place.Get<Mapping>()->Card->template AddView<DialogCard::DialogCardView>()->Render(cards.Get(id));
  }
}

}  // namespace Shared::Views
