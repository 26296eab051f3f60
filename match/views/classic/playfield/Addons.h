#pragma once

#include "core/controllers/IUserController.h"
#include "core/services/CardBoostResolver.h"
#include "engine/mediation/Mapped.h"
#include "match/localizers/GameLocalizer.h"
#include "match/views/classic/playfield/Zones.h"

// The cards that can be played along with the picked one: a tab for each type, a page of its cards, and a slot for each
// type, into which the player drags a card.
namespace Match::Views::Classic::Playfield::Addons {

struct TabMapping : Qel::Mediation::ViewMapping {
  Fields<::Label> Label{this, "Label"};
  Field<Button> DefaultIndicator{this, "DefaultIndicator"};
  Field<Object> ActiveIndicator{this, "ActiveIndicator"};
  Field<Object> Required{this, "Required"};
};

struct AvailableSlotMapping : Qel::Mediation::ViewMapping {
  Field<Transform> CardTarget{this, "CardTarget"};
  Field<Label> AmountText{this, "AmountText"};
  Field<Object> AmountBubble{this, "AmountBubble"};
};

struct AddonSlotMapping : Qel::Mediation::ViewMapping {
  Field<Transform> CardTarget{this, "CardTarget"};
  Field<BoxCollider> Collider{this, "Collider"};
  Field<CanvasGroup> Image{this, "Image"};
  Field<Label> Title{this, "Title"};
  Field<Object> Missing{this, "Missing"};  // calls for a card without which no letter can be chosen
  Field<Button> RemoveButton{this, "RemoveButton"};
};

class AddonSlotView : public Qel::Mediation::Mapped<AddonSlotMapping>, public Cards::IDropZone {
 public:
  void PostConstruct() override;
  void Render(const std::string& title, bool isBrowsed, bool isFilled, bool isMissing);
  Transform& Target() const override { return *ui->CardTarget; }

 private:
  std::optional<Qel::UI::Animation::Fade> image;
};

class CardView : public Cards::MovingCard {
 public:
  CardView();
  void Render(Stores::GameStore& store, const Stores::AddonCardInfo& card, Transform& target);
  int AddonId() const { return addonId; }

 private:
  std::optional<Action> ActionFor(Gesture gesture, Cards::IDropZone* zone) const override;

  int addonId = -1;
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Core::Services::ICardBoostResolver> BoostResolver{this};
};

struct AddonsMapping : Qel::Mediation::ViewMapping {
  // Tabs and add-on slots are in the order of `AdditionalType::All`.
  Fields<TabMapping> Tabs{this, "Tabs"};
  Fields<AddonSlotMapping> AddonSlots{this, "AddonSlots"};
  Fields<AvailableSlotMapping> AvailableSlots{this, "AvailableSlots"};
  Field<Label> InfoLabel{this, "InfoLabel"};
  Field<CanvasGroup> RequiredIndicator{this, "RequiredIndicator"};
  Field<Button> PrevButton{this, "PrevButton"};
  Field<Button> NextButton{this, "NextButton"};
  Field<Object> Cards{this, "Cards"};  // in units of the world
  Field<Template> CardPrefab{this, "CardPrefab"};
};

class AddonsView : public Qel::Mediation::Mapped<AddonsMapping> {
 public:
  void PostConstruct() override;
  void Render(Stores::GameStore& store);
  void LeadToPage();  // the keyboard focus goes on at its first card

 private:
  struct Placed {
    Stores::AddonCardInfoPtr card;
    Transform* target;
  };
  void RenderTabs(const Stores::AddonsInfo& addons);
  void RenderPage(const Stores::AddonsInfo& addons, std::vector<Placed>& cards);
  void RenderSlots(const Stores::AddonsInfo& addons, std::vector<Placed>& cards);
  void RenderCards(const std::vector<Placed>& cards);

  Stores::GameStore* store = nullptr;  // of the last render; the view is hidden before the first
  std::optional<Qel::Pooling::Pool<CardView>> pool;
  std::optional<Qel::UI::Animation::Pop> required;
  std::vector<Ref<AddonSlotView>> slotViews;
  Injected<Localizers::IGameLocalizer> Localizer{this};
};

}  // namespace Match::Views::Classic::Playfield::Addons
