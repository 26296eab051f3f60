/*
 * Declares the widgets for rewards and the mappings that tie them to their templates. Each view
 * has a Render that takes the whole achievement and picks what it needs, so a popup attaches the
 * view to a nested mapping with AddView and calls Render. Widgets contain each other in the same
 * way: the rewarded cards hold an emblem option, and a card row holds a classic card.
 */
#pragma once

#include "cards/shared/views/FlatCards.h"
#include "core/localizers/ITypeLocalizer.h"
#include "core/services/ICardRepository.h"
#include "core/views/emblem/EmblemView.h"
#include "engine/mediation/Mapped.h"
#include "meta/achievements/Achievement.h"

// The widgets that show what an achievement is and brings. Their templates lie in `resources/Achievements/`:
//
//   <Use path="Achievements/TypeIcon" field="Type" size="96 96"/>
//   ui->Type->AddView<AchievementTypeView>()->Render("trophy");
namespace Achievements::Views {

using Models::Achievement;
using Qel::Mediation::ViewMapping;

// A further type needs a sprite field here and an entry in the table of
// AchievementTypeView::Render.
struct AchievementTypeMapping : ViewMapping {
  Field<Image> TypeIcon{this, "TypeIcon"};
  Field<Sprite> IconDefault{this, "IconDefault"}, IconTrophy{this, "IconTrophy"}, IconCoin{this, "IconCoin"},
      IconLevel{this, "IconLevel"}, IconTeam{this, "IconTeam"}, IconTraining{this, "IconTraining"},
      IconCardChallenge{this, "IconCardChallenge"}, IconMatchWon{this, "IconMatchWon"},
      IconScore{this, "IconScore"}, IconCoinsBought{this, "IconCoinsBought"},
      IconEmblemOption{this, "IconEmblemOption"};
};

class AchievementTypeView : public Qel::Mediation::Mapped<AchievementTypeMapping> {
 public:
  void Render(const Achievement& achievement) { Render(achievement.type()); }
  // For callers that have only the type at hand. An unknown type shows IconDefault.
  void Render(std::string_view type);
  // Leaves no sprite at all, unlike an unknown type.
  void Clear() { ui->TypeIcon->SetSprite(nullptr); }
};

struct EffectMapping : ViewMapping {
  // Each amount has its own holder, switched along with its label, and AllEffectsHolder is
  // switched for the three together.
  Field<Object> AllEffectsHolder{this, "AllEffectsHolder"}, CoinsEffectHolder{this, "CoinsEffectHolder"},
      ScoreEffectHolder{this, "ScoreEffectHolder"}, LevelEffectHolder{this, "LevelEffectHolder"};
  Field<Label> CoinsValueText{this, "CoinsValueText"}, ScoreValueText{this, "ScoreValueText"},
      LevelValueText{this, "LevelValueText"};
};

class EffectView : public Qel::Mediation::Mapped<EffectMapping> {
 public:
  void Render(const Achievement& achievement);

 private:
  // An absent value turns the holder off and blanks the label.
  void Show(std::optional<int> value, Object& holder, Label& label) const;
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

struct EmblemOptionMapping : ViewMapping {
  Field<Core::Views::Emblem::EmblemMapping> EmblemWithOption{this, "EmblemWithOption"};
};

// An emblem of nothing but the option that was won.
class EmblemOptionView : public Qel::Mediation::Mapped<EmblemOptionMapping> {
 public:
  // Must have run before Render, which uses emblemView without testing it.
  void PostConstruct() override;
  void Render(const Achievement& achievement);

 private:
  Ref<Core::Views::Emblem::EmblemView> emblemView;
};

// Render looks this up on each child made from CardPrefab and dereferences the result, so the
// prefab has to carry this mapping.
struct AchievementCardMapping : ViewMapping {
  Field<Shared::Views::DialogCard::Classic::ClassicCardMapping> ClassicCard{this, "ClassicCard"};
  Field<Object> BurnedForHolder{this, "BurnedForHolder"};
  Field<Label> BurnForLabel{this, "BurnForLabel"};
};

struct RewardedCardsMapping : ViewMapping {
  Field<Template> CardPrefab{this, "CardPrefab"};
  // Needs a LayoutGroup on the same object and a parent: Fit takes padding and spacing from the
  // one and the available width from the other.
  Field<Transform> Holder{this, "Holder"};
  Field<EmblemOptionMapping> EmblemOption{this, "EmblemOption"};
};

class RewardedCardsView : public Qel::Mediation::Mapped<RewardedCardsMapping> {
 public:
  void Render(const Achievement& achievement);

 private:
  // Does nothing for an empty list. It takes the first card's size for all of them, so the cards
  // are expected to be equally large.
  void Fit(const std::vector<Transform*>& cards);

  Injected<Core::Services::ICardRepository> CardRepository{this};
};

}  // namespace Achievements::Views
