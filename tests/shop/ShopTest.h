#pragma once

#include "backend/commands/shop/Shop.h"
#include "framework/ui/ScrollRectHelper.h"
#include "shop/hub/HubView.h"
#include "shop/packopening/PackOpeningView.h"
#include "tests/game/JourneyTest.h"

class ShopTest : public JourneyTest {
 protected:
  static constexpr const char *Hub = "Dashboard, ShopHub", *Redeem = "Dashboard, RedeemCode";
  using Article = Shop::Views::Marketplace::Items::ItemMapping;

  void SetUp() override {
    Start();
    Do("click Guest");
  }

  // Names the element "Aim", and scrolls the hub to it as the wheel would.
  void Aim(const Component& element) {
    if (const auto* hub = Find<Shop::Views::Hub::HubMapping>();
        hub && element.GetInParents<ScrollView>() == &*hub->Scroll) {
      using Helper = Qel::UI::ScrollRectHelper;
      hub->Scroll->SetPosition(
          {0, Helper::NormalizeScrollCenter(*hub->Scroll, element.GetTransform(), Helper::Axis::Vertical)});
      program->journey.Wait(0.1);
    }
    element.GetObject().name = "Aim";
  }
  void Click(const Component& element) {
    Aim(element);
    const Ref<Object> aim = &element.GetObject();
    program->journey.Do("click Aim");
    if (aim) aim->name = "Clicked";
    Do("wait 0");
  }
  template <class Mapping>
  Mapping& Nth(int index) {
    return *Scene::Current().FindAll<Mapping>().at(index);
  }
  // The articles, from 0: starter pack, card of the day, bonus card, one basic pack, three of them, standard, premium.
  void Buy(int article) { Click(*Nth<Article>(article).PriceCoins->BuyButton); }
  void Browse(int section) {
    Click(*Nth<Shop::Views::Hub::Tiles::Section::SectionTextsMapping>(section).OpenButton);
  }
  void AskForCoins(int package) {
    Click(*Nth<Shop::Views::Hub::Tiles::BuyCoinsMapping>(package).PriceRealMoney->SingleProduct->BuyButton);
  }
  // Input stays blocked below the store's sheet, so the steps don't wait for it to be free.
  void Pay(const std::string& button) {
    program->journey.DoAll("click Yes\nwait 1\nclick " + button);
    Do("wait 0");
  }
  void Enter(const std::string& code) {
    Do("click Code", "key Control+A", "type " + code, "click Redeem", "wait 1");
  }
  std::string Code(int number, int daysAgo = 0) {
    return Backend::PrintedCodes(Server(), daysAgo).at(number - 1);
  }
  int CardCount() {
    int count = 0;
    for (const auto& [card, copies] : Me().Cards()) count += copies;
    return count;
  }
  bool ShowsPack() { return Find<PackOpening::Views::PackOpeningView>(); }
  std::string HeaderCoins() { return Find<Shop::Views::MyCoinsBox::MyCoinsBoxMapping>()->Coins->Text(); }
};
