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
  injector.Bind<Services::IPurchaseViaWeb>().To<Services::NullPurchaseViaWeb>().AsSingleton();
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
  Class::Name<MyCoinsBox::MyCoinsBoxMapping>("MyCoinsBoxMapping");
  Class::Name<Views::Shared::MyWalletMapping>("MyWalletMapping");
  Class::Name<Core::Views::RemoteImage::EngineUIRemoteImage>("EngineUIRemoteImage");
  Class::Name<HubMapping>("HubMapping");
  Class::Name<DefaultHeroMapping>("DefaultHeroMapping");
  Class::Name<VeloraHeroMapping>("VeloraHeroMapping");
  Class::Name<AreaMapping>("Shop.AreaMapping");
  Class::Name<SectionPopup::SectionPopupMapping>("SectionPopupMapping");
  Class::Name<ItemMapping>("Marketplace.ItemMapping");
  Class::Name<AvailabliltyMapping>("AvailabliltyMapping");
  Class::Name<PriceCoinsMapping>("PriceCoinsMapping");
  Class::Name<PriceRealMoneyMapping>("PriceRealMoneyMapping");
  Class::Name<Tiles::Item::ItemMapping>("Tiles.ItemMapping");
  Class::Name<Tiles::Item::PackIllustrationMapping>("PackIllustrationMapping");
  Class::Name<Tiles::Section::SectionMapping>("Tiles.SectionMapping");
  Class::Name<Tiles::Section::SectionTextsMapping>("SectionTextsMapping");
  Class::Name<Tiles::BuyCoinsMapping>("BuyCoinsMapping");
  Class::Name<Tiles::MegaOnlinePackMapping>("MegaOnlinePackMapping");
  Class::Name<Tiles::RewardedVideo::RewardedVideoMapping>("Tiles.RewardedVideoMapping");
  Class::Name<Tiles::VeloraProductMapping>("VeloraProductMapping");
}

}  // namespace Shop
