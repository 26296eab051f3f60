/*
 * Wires the shop's hub into a context: Perform maps the screen, binds the shared objects, pairs
 * views with their mediators and leaves the controllers to BindControllers. NameTypes registers
 * names for the mapping types that the views use.
 */
#include "shop/hub/Bindings.h"

#include "engine/inject/Context.h"
#include "shop/hub/HubView.h"

namespace Shop {

using namespace Views;
using namespace Views::Hub;

void Bindings::Perform(::Context& context) {
  Injector& injector = context.injector;
  injector.Get<Qel::Sections::ISwitcher>()->Map<HubView>("ShopHub", "Shop/Sections/Section - Hub");
  injector.Bind<Localizers::ShopItemLocalizer>().AsSingleton();
  // This implementation drops the callback it is given, so no refresh follows a purchase via web.
  injector.Bind<Services::IPurchaseViaWeb>().To<Services::NullPurchaseViaWeb>().AsSingleton();
  // Views and mediators talk through these signals, so they must all get the same instance.
  injector.Bind<HubSignals>().AsSingleton();
  injector.Bind<ScrollPersistence>().AsSingleton();
  context.mediation.Bind<MyCoinsBox::MyCoinsBoxView>().To<MyCoinsBox::MyCoinsBoxMediator>();
  context.mediation.Bind<Views::Shared::MyWalletView>().To<Views::Shared::MyWalletMediator>();
  context.mediation.Bind<HubView>().To<HubMediator>();
  context.mediation.Bind<SectionPopup::SectionPopupView>().To<SectionPopup::SectionPopupMediator>();
  Controllers::BindControllers(context);
}

void Bindings::NameTypes() {
  using namespace Marketplace::Items;
  Class::Names<MyCoinsBox::MyCoinsBoxMapping, Views::Shared::MyWalletMapping,
               Core::Views::RemoteImage::EngineUIRemoteImage, HubMapping, DefaultHeroMapping,
               VeloraHeroMapping, SectionPopup::SectionPopupMapping, AvailabliltyMapping, PriceCoinsMapping,
               PriceRealMoneyMapping, Tiles::Item::PackIllustrationMapping,
               Tiles::Section::SectionTextsMapping, Tiles::BuyCoinsMapping, Tiles::MegaOnlinePackMapping,
               Tiles::VeloraProductMapping>();
  // More than one namespace has an ItemMapping, so these types are registered with a
  // distinguishing text.
  Class::Name<AreaMapping>("Shop.AreaMapping");
  Class::Name<ItemMapping>("Marketplace.ItemMapping");
  Class::Names<Tiles::Item::ItemMapping, Tiles::Section::SectionMapping,
               Tiles::RewardedVideo::RewardedVideoMapping>("Tiles");
}

}  // namespace Shop
