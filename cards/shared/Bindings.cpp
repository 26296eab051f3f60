/*
 * Connects the shared card modules to the rest of the program. Perform binds the two overlay
 * services and the card explorer's helpers as singletons, and NameTypes registers behaviours and
 * mappings with Class. The overlay services are built on Presenter, which creates a view on
 * demand, passes it what to show and hides it when the switcher signals ToStart.
 */
#include "cards/shared/Bindings.h"

#include "cards/shared/behaviours/ClipSoundEffect.h"
#include "cards/shared/views/CardOverlay.h"
#include "cards/shared/views/CardPicker.h"
#include "cards/shared/views/GuestOverlay.h"
#include "cards/shared/views/Lightbox.h"
#include "cards/shared/views/SectionPicker.h"
#include "cards/shared/views/SponsorLogo.h"
#include "cards/spare/ClickEffects.h"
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
    // The listener is tied to the service's lifetime, so it doesn't call into a destroyed
    // presenter.
    Switcher->Signals.ToStart.AddListener(lifetime, [this] { Hide(); });
  }
  void Show(const Info& info) override {
    // The reference also tests false once the view has been destroyed, and the next Show then
    // creates a new one.
    if (!view) view = &Qel::UI::EngineFactory::Create<View>(View::Path);
    view->Show(info);
  }
  Injected<Qel::Sections::ISwitcher> Switcher{this};

 protected:
  void Hide() override {
    // ToStart can come before the first Show, when there is no view to hide yet.
    if (view) view->Hide();
  }
  // Not an owning pointer. Subclasses have to test it before use, as HideIfOpenedBy does.
  Ref<View> view;
};

class CardOverlay : public Presenter<ICardOverlay, Views::CardOverlayView, CardOverlayInfo> {};

class LightboxOverlay : public Presenter<ILightboxOverlay, Lightbox::LightboxView, LightboxOverlayInfo> {
  void HideIfOpenedBy(const void* opener) override {
    // The opener serves only as an identity and is never dereferenced. An opener that goes away
    // can call this without closing a lightbox that something else has opened since.
    if (view && view->Opener() == opener) Hide();
  }
};

void NameBehaviours() {
  using namespace Behaviours;
  // This one is registered under a name that Elements defines, so both places share the same
  // constant.
  Class::Name<ButtonSoundEffect>(Elements::SoundOfControls);
  Class::Names<ButtonStates::AnimatedButtonStates, ButtonStates::AnimatedButtonStates3D,
               ButtonStates::SwooshOnClick, ButtonStates::ToggleStates, ClipSoundEffect,
               EngineUICardOverlayHolder, PersistentCardOverlayHolder, ThreeDCardOverlayHolder,
               Views::SponsorLogo>();
}

void NameCards() {
  using namespace Views;
  // The covers are data and not a component, hence the separate call.
  RegisterData<Cover::BinderCovers>();
  Class::Names<Card2D::Card2DMapping, DialogCard::DialogCardMapping, DialogCard::Classic::ClassicCardMapping,
               DialogCard::EvolutionCardMapping, PickableCard::PickableCardMapping,
               Evolution::Views::Shared::EvoCardInfoMapping, Evolution::Views::Shared::EvoHandCardMapping,
               CardOverlayMapping, Lightbox::LightboxMapping, Lightbox::BurnActionMapping,
               Lightbox::SwapActionMapping, GuestOverlay::GuestOverlayMapping>();
}

void NameExplorers() {
  using namespace Views;
  using namespace Views::CardExplorer;
  Class::Names<CardExplorerMapping, Filter::CriteriaMapping, Filter::CriterionMapping,
               Filter::OptionSelectionStateMapping, Filter::TextualOptionMapping,
               Filter::CollectionOptionMapping, Filter::TeamOptionMapping, Filter::CardCategoryOptionMapping,
               CardPicker::PickCardExplorerMapping, SectionPicker::SectionPickerMapping,
               SectionPicker::SectionEntryMapping>();
  Class::Names<SearchMapping, FilterToggleMapping, PaginationMapping, ItemsMapping, ItemMapping,
               Filter::FilterMapping>("CardExplorer");
  Class::Names<CardPicker::CardMapping, CardPicker::PickSlotMapping>("CardPicker");
}

}  // namespace

void Bindings::Perform(Context& context) {
  // As a singleton, all users of the interface share one presenter and with it one view. A second
  // Show therefore reuses the view that is already there.
  context.injector.Bind<ICardOverlay>().To<CardOverlay>().AsSingleton();
  context.injector.Bind<ILightboxOverlay>().To<LightboxOverlay>().AsSingleton();
  context.injector.Bind<Views::CardExplorer::CardExplorerSignals>().AsSingleton();
  context.injector.Bind<Views::CardExplorer::CardExplorerLocalizer>().AsSingleton();
}

// Takes no context, as naming types doesn't depend on the injector.
void Bindings::NameTypes() {
  NameBehaviours();
  NameCards();
  NameExplorers();
}

}  // namespace Shared
