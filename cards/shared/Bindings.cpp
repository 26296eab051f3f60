#include "cards/shared/Bindings.h"

#include "cards/shared/behaviours/ClipSoundEffect.h"
#include "cards/shared/views/CardOverlay.h"
#include "cards/shared/views/CardPicker.h"
#include "cards/shared/views/GuestOverlay.h"
#include "cards/shared/views/Lightbox.h"
#include "cards/shared/views/SectionPicker.h"
#include "cards/shared/views/SponsorLogo.h"
#include "engine/templates/Elements.h"
#include "framework/sections/ISwitcher.h"
#include "framework/ui/EngineFactory.h"

namespace Shared {

namespace Lightbox = Dashboard::Views::Shared::Lightbox;
using namespace Services::Overlay;

namespace {

// Makes its one view when it is first needed.
template <class Interface, class View, class Info>
class Presenter : public Service, public Interface {
  void PostConstruct() override {
    Switcher->Signals.ToStart.AddListener(lifetime, [this] { Hide(); });
  }
  void Show(const Info& info) override {
    if (!view) view = &Qel::UI::EngineFactory::Create<View>(View::Path);
    view->Show(info);
  }
  Injected<Qel::Sections::ISwitcher> Switcher{this};

 protected:
  void Hide() override {
    if (view) view->Hide();
  }
  Ref<View> view;
};

class CardOverlay : public Presenter<ICardOverlay, Views::CardOverlayView, CardOverlayInfo> {};

class LightboxOverlay : public Presenter<ILightboxOverlay, Lightbox::LightboxView, LightboxOverlayInfo> {
  void HideIfOpenedBy(const void* opener) override {
    if (view && view->Opener() == opener) Hide();
  }
};

void NameBehaviours() {
  using namespace Behaviours;
  Class::Name<ButtonSoundEffect>(Elements::SoundOfControls);
  Class::Name<ButtonStates::AnimatedButtonStates>("AnimatedButtonStates");
  Class::Name<ButtonStates::AnimatedButtonStates3D>("AnimatedButtonStates3D");
  Class::Name<ButtonStates::SwooshOnClick>("SwooshOnClick");
  Class::Name<ButtonStates::ToggleStates>("ToggleStates");
  Class::Name<ClipSoundEffect>("ClipSoundEffect");
  Class::Name<EngineUICardOverlayHolder>("EngineUICardOverlayHolder");
  Class::Name<PersistentCardOverlayHolder>("PersistentCardOverlayHolder");
  Class::Name<ThreeDCardOverlayHolder>("ThreeDCardOverlayHolder");
  Class::Name<Views::SponsorLogo>("SponsorLogo");
}

void NameCards() {
  using namespace Views;
  RegisterData<Cover::BinderCovers>();
  Class::Name<Card2D::Card2DMapping>("Card2DMapping");
  Class::Name<DialogCard::DialogCardMapping>("DialogCardMapping");
  Class::Name<DialogCard::Classic::ClassicCardMapping>("ClassicCardMapping");
  Class::Name<DialogCard::EvolutionCardMapping>("EvolutionCardMapping");
  Class::Name<PickableCard::PickableCardMapping>("PickableCardMapping");
  Class::Name<Evolution::Views::Shared::EvoCardInfoMapping>("EvoCardInfoMapping");
  Class::Name<Evolution::Views::Shared::EvoHandCardMapping>("EvoHandCardMapping");
  Class::Name<CardOverlayMapping>("CardOverlayMapping");
  Class::Name<Lightbox::LightboxMapping>("LightboxMapping");
  Class::Name<Lightbox::BurnActionMapping>("BurnActionMapping");
  Class::Name<Lightbox::SwapActionMapping>("SwapActionMapping");
  Class::Name<GuestOverlay::GuestOverlayMapping>("GuestOverlayMapping");
}

void NameExplorers() {
  using namespace Views;
  using namespace Views::CardExplorer;
  Class::Name<CardExplorerMapping>("CardExplorerMapping");
  Class::Name<SearchMapping>("CardExplorer.SearchMapping");
  Class::Name<FilterToggleMapping>("CardExplorer.FilterToggleMapping");
  Class::Name<PaginationMapping>("CardExplorer.PaginationMapping");
  Class::Name<ItemsMapping>("CardExplorer.ItemsMapping");
  Class::Name<ItemMapping>("CardExplorer.ItemMapping");
  Class::Name<Filter::FilterMapping>("CardExplorer.FilterMapping");
  Class::Name<Filter::CriteriaMapping>("CriteriaMapping");
  Class::Name<Filter::CriterionMapping>("CriterionMapping");
  Class::Name<Filter::OptionSelectionStateMapping>("OptionSelectionStateMapping");
  Class::Name<Filter::TextualOptionMapping>("TextualOptionMapping");
  Class::Name<Filter::CollectionOptionMapping>("CollectionOptionMapping");
  Class::Name<Filter::TeamOptionMapping>("TeamOptionMapping");
  Class::Name<Filter::CardCategoryOptionMapping>("CardCategoryOptionMapping");
  Class::Name<CardPicker::PickCardExplorerMapping>("PickCardExplorerMapping");
  Class::Name<CardPicker::CardMapping>("CardPicker.CardMapping");
  Class::Name<CardPicker::PickSlotMapping>("CardPicker.PickSlotMapping");
  Class::Name<SectionPicker::SectionPickerMapping>("SectionPickerMapping");
  Class::Name<SectionPicker::SectionEntryMapping>("SectionEntryMapping");
}

}  // namespace

void Bindings::Perform(Context& context) {
  context.injector.Bind<ICardOverlay>().To<CardOverlay>().AsSingleton();
  context.injector.Bind<ILightboxOverlay>().To<LightboxOverlay>().AsSingleton();
  context.injector.Bind<Views::CardExplorer::CardExplorerSignals>().AsSingleton();
  context.injector.Bind<Views::CardExplorer::CardExplorerLocalizer>().AsSingleton();
}

void Bindings::NameTypes() {
  NameBehaviours();
  NameCards();
  NameExplorers();
}

}  // namespace Shared
