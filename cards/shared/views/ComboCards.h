#pragma once

#include <optional>
#include <vector>

#include "cards/composedcardrenderer/behaviours/EngineUICardImage.h"
#include "cards/shared/views/CardValues.h"
#include "core/localizers/CardLocalizer.h"
#include "core/localizers/TypeLocalizer.h"
#include "core/services/ICardRepository.h"
#include "core/services/teamlogo/TeamLogoResolver.h"
#include "engine/mediation/Mapped.h"
#include "engine/templates/Template.h"

// The cards that help another one when they play together.
namespace Shared::Views {

// The value tells whether the partner is among the player's cards, where that is known.
using Combos = Dictionary<Core::Models::CardCombo, std::optional<bool>>;

struct ComboCardMapping : Qel::Mediation::ViewMapping {
  Field<Label> CardLabel{this, "CardLabel"};
  Field<Label> TypeLabel{this, "TypeLabel"};
  Field<Label> CardNumberText{this, "CardNumberText"};
  Field<Object> AvailableGo{this, "AvailableGo"};
  Field<Object> NotAvailableGo{this, "NotAvailableGo"};
  Fields<Object> MissingMarks{this, "MissingMarks", Optional};
  Field<Object> TeamLogoGo{this, "TeamLogoGo"};
  Field<ComposedCardRenderer::Behaviours::EngineUICardImage> CardTexture{this, "CardTexture"};
  Field<CardValuesMapping> CardValues{this, "CardValues"};
  Field<RawImage> TeamLogoImage{this, "TeamLogoImage"};
};

// Shows the partner's picture and the bonus, or, as long as the player lacks him, where he is in the album.
class ComboCardView : public Qel::Mediation::Mapped<ComboCardMapping> {
 public:
  void PostConstruct() override;
  void UpdateCard(const std::shared_ptr<const Core::Models::Card>& card, const Core::Models::CardCombo& combo,
                  std::optional<bool> availability);
  void Clear();

 private:
  void ShowMissing(const Core::Models::Card& card);

  Injected<Core::Localizers::ICardLocalizer> CardLocalizer{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Core::Services::TeamLogo::ITeamLogoResolver> TeamLogoResolver{this};
  Ref<CardValuesView> valuesView;
};

struct ComboCardsMapping : Qel::Mediation::ViewMapping {
  Field<Template> ComboCardPrefab{this, "ComboCardPrefab"};
  Field<Object> ComboCardsHolder{this, "ComboCardsHolder"};
  Field<ComboCardMapping> UiComboCard{this, "UiComboCard"};  // the first one
};

class ComboCardsView : public Qel::Mediation::Mapped<ComboCardsMapping> {
 public:
  void PostConstruct() override;
  void UpdateCards(const Combos& combos);

 private:
  Injected<Core::Services::ICardRepository> CardRepository{this};
  std::vector<Ref<ComboCardView>> cards;
};

}  // namespace Shared::Views
