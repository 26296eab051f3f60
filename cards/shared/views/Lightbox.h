/*
 * Declares the lightbox and the two small views for its burn and swap actions. The mappings name
 * the elements of each view, and the lightbox creates its subviews on their mappings once, then
 * refills them for each card it is given. Its state is the stored info, the chosen mode and
 * whether it is closing; the private methods draw from these. The view is either closed without
 * info, open, or closing with the info still in place.
 */
#pragma once

#include "assets/services/IAssetManager.h"
#include "cards/shared/views/FlatCards.h"
#include "core/services/HostServices.h"
#include "core/views/popups/PopupMotion.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layout.h"

namespace Dashboard::Views::Shared::Lightbox {

using ::Shared::Services::Overlay::BurnAction;
using ::Shared::Services::Overlay::LightboxOverlayInfo;
using ::Shared::Services::Overlay::LightboxPagination;
using ::Shared::Services::Overlay::SwapAction;

struct BurnActionMapping : Qel::Mediation::ViewMapping {
  // This holder and InactiveHolder take turns, depending on whether the card can be burned.
  Field<Object> ActiveHolder{this, "ActiveHolder"};
  Field<Object> InactiveHolder{this, "InactiveHolder"};
  Field<Label> InactiveReasonLabel{this, "InactiveReasonLabel"};
  Field<Label> ButtonLabel{this, "ButtonLabel"};
  Field<Button> ActionButton{this, "ActionButton"};
};

// The button for burning a card, with the coins it brings or the reason why it can't be burned. It
// starts hidden, and each Render replaces the callback, the label and the state of the button.
class BurnActionView : public Qel::Mediation::Mapped<BurnActionMapping> {
 public:
  void PostConstruct() override;
  void Render(const BurnAction& action);
  void Hide();

 private:
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  // Set by Render and emptied by Hide, so a hidden view doesn't hold on to the callback of an
  // earlier card.
  Callback<> onBurn;
};

struct SwapActionMapping : Qel::Mediation::ViewMapping {
  Field<Button> ActionButton{this, "ActionButton"};
};

// The button for swapping a card. Unlike the burn view it has no disabled state: it is shown by
// Render and hidden otherwise.
class SwapActionView : public Qel::Mediation::Mapped<SwapActionMapping> {
 public:
  void PostConstruct() override;
  void Render(const SwapAction& action);
  void Hide();

 private:
  Callback<> onSwap;
};

struct LightboxMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"}, Backdrop{this, "Backdrop"};
  Field<Button> BackdropButton{this, "BackdropButton"}, CloseButton{this, "CloseButton"};
  Field<Button> PreviousButton{this, "PreviousButton"}, NextButton{this, "NextButton"};
  Field<Object> ArrowPlaces{this, "ArrowPlaces"};
  Field<Button> ToggleModeButton{this, "ToggleModeButton"};
  Field<Label> CardLabel{this, "CardLabel"}, UsageLabel{this, "UsageLabel"};
  Field<Label> AdditionalInfoLabel{this, "AdditionalInfoLabel"}, OwnedAmountLabel{this, "OwnedAmountLabel"};
  Field<Label> RealDataLastUpdateHint{this, "RealDataLastUpdateHint"};
  Field<Label> RealDataNextUpdateHint{this, "RealDataNextUpdateHint"};
  Field<Layout> MainInfos{this, "MainInfos"};
  Field<Object> AvailableModesHolder{this, "AvailableModesHolder"};
  Field<Object> ClassicModeActive{this, "ClassicModeActive"},
      ClassicModeInactive{this, "ClassicModeInactive"};
  Field<Object> EvolutionModeActive{this, "EvolutionModeActive"},
      EvolutionModeInactive{this, "EvolutionModeInactive"};
  Field<Object> AdditionalInfoHolder{this, "AdditionalInfoHolder"},
      RealityModeHolder{this, "RealityModeHolder"};
  Field<Object> ClassicHolder{this, "ClassicHolder"}, EvolutionHolder{this, "EvolutionHolder"};
  Field<Object> OwnedAmountHolder{this, "OwnedAmountHolder"}, ActionsHolder{this, "ActionsHolder"};
  Field<::Shared::Views::Card2D::Card2DMapping> ClassicCard{this, "ClassicCard"};
  // Lies over the small card, which shows through until the large picture is there, unless there is a placeholder.
  Field<RawImage> ClassicCardImageHQ{this, "ClassicCardImageHQ"};
  Field<Texture> PlaceholderTexture{this, "PlaceholderTexture", Optional};
  Field<::Shared::Views::ComboCardsMapping> ComboCards{this, "ComboCards"};
  Field<::Shared::Views::CardRealDataMapping> RealData{this, "RealData"};
  Field<Evolution::Views::Shared::EvoCardInfoMapping> EvolutionCard{this, "EvolutionCard"};
  Field<BurnActionMapping> BurnAction{this, "BurnAction"};
  Field<SwapActionMapping> SwapAction{this, "SwapAction"};
  Field<Object> ScreenshotButtonConfig{this, "ScreenshotButtonConfig"};  // active while the lightbox is open
};

// One card as large as the screen allows, with all there is to say about it.
class LightboxView : public Qel::Mediation::Mapped<LightboxMapping> {
 public:
  static constexpr const char* Path = "Lightbox/Lightbox";

  void PostConstruct() override;
  // May be called again while the lightbox is open; then the card is exchanged without an opening
  // motion.
  void Show(const LightboxOverlayInfo& shown);
  // Returns before the lightbox is gone: its object stays active until the closing motion has
  // ended. Without info it is switched off at once.
  void Hide();
  // Still gives the opener during the closing motion, and null once the info is dropped. The
  // untyped pointer is good for comparing identities, not for reaching the opener.
  const void* Opener() const { return info ? info->Opener : nullptr; }

 private:
  // The modes a card can be used in. Both is the one case in which inEvoCardMode decides which of
  // them is marked as active.
  enum class Modes { None, Classic, Evolution, Both };
  void Render();
  // Gives the end of the translation key for the usage text, together with the modes that fit it.
  std::pair<const char*, Modes> UsageOf(const Core::Models::Card& card) const;
  void RenderModes(Modes modes);
  void RenderActions();
  void RenderReality();
  void LoadLargePicture();
  void Animate(bool opens);
  // The argument picks the member to call, OnPrevious or OnNext, so both buttons share the same
  // checks.
  void Page(Callback<> LightboxPagination::* way);
  // Clears the card's pictures and amounts but keeps the info, so it also serves between two
  // cards; Deactivate adds the rest for closing.
  void ResetCards();
  void Deactivate();

  Injected<Assets::Services::IAssetManager> AssetManager{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Evolution::Controllers::ICardController> EvoCardController{this};
  Injected<Core::Localizers::ICardLocalizer> Localizer{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Services::IWorldResolver> WorldResolver{this};
  Injected<::Shared::Services::IPlugin> Plugin{this};

  // This and the five subviews below are created in PostConstruct, before anything can be shown.
  Ref<::Shared::Views::Card2D::Card2DView> cardView;
  Ref<::Shared::Views::ComboCardsView> comboCardsView;
  Ref<::Shared::Views::CardRealDataView> realDataView;
  Ref<Evolution::Views::Shared::EvoCardInfoView> evoCardView;
  Ref<BurnActionView> burnView;
  Ref<SwapActionView> swapView;
  // Empty while the lightbox is closed. It outlives the call of Hide, until the closing motion is
  // over.
  std::optional<LightboxOverlayInfo> info;
  // Holds what the player toggled until the next opening, even while he pages past cards that have
  // no evolution card.
  bool inEvoCardMode = false;
  // Tells a lightbox on its way out from an open one, as both have info. Paging is refused while
  // it is set.
  bool isClosing = false;
  std::unique_ptr<Lifetime> largePicture;  // ends the load of the large picture
  Core::Views::Popups::PopupMotion motion{*this, Transition::Popping};
};

}  // namespace Dashboard::Views::Shared::Lightbox
