/*
 * Runs a whole game with its server on a clock of its own, signs in as a guest and takes pictures
 * of the card views. The views are built directly with chosen cards, while a journey does the
 * waiting, pressing and photographing. Services come from the injector of the current context, so
 * the scene has to be loaded before they are looked up. One group of widgets is taken away before
 * the next appears, as they share the same screen.
 */
#include "tools/widgets/CardWidgets.h"

#include <filesystem>

#include "backend/GameServer.h"
#include "base/Clock.h"
#include "cards/shared/views/CardPicker.h"
#include "cards/shared/views/SectionPicker.h"
#include "core/services/ICardRepository.h"
#include "engine/inject/Context.h"
#include "engine/journey/Journey.h"
#include "engine/render/CanvasRenderer.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/ui/Canvas.h"

using namespace Shared::Views;
using namespace Shared::Services::Overlay;
using Backend::GameServer;

namespace {

template <class T>
std::shared_ptr<T> Get() {
  return Context::Current()->injector.Get<T>();
}

Object& Copy(const char* path, Object& parent) {
  return Template::Copy(Resources::Current().Load<Template>(path), &parent);
}

// Needs the home screen with an object tagged "Sections", at least eight players in the
// repository, since players[7] is read, and at least one team.
void ShowEach(Journey& journey, const std::string& folder) {
  // The wait before the picture gives the widgets a second of game time to settle.
  const auto picture = [&](const char* name) {
    journey.DoAll("wait 1\npicture " + folder + "/" + name + ".png");
  };
  const auto repository = Get<Core::Services::ICardRepository>();
  const auto players = repository->All().FindAll([](const auto& card) { return card->IsPlayer(); });
  // Of players with equally many combos the first one wins. The dereference needs a list that
  // isn't empty.
  const auto star =
      *std::ranges::max_element(players, {}, [](const auto& card) { return card->combos().size(); });
  // The predicate is true for even ids, such as 4, and false for odd ones, such as 7, so that both
  // kinds can appear.
  const Combos combos = CombosOf(*star, [](int id) { return id % 2 == 0; });

  Object& screen = Scene::Current().Create("Widgets", Scene::Current().FindWithTag("Sections"));
  screen.transform.SetAnchors({0, 0}, {1, 1});
  screen.transform.SetSizeDelta({0, 0});
  screen.Add<Canvas>()->SetSortingOrder(5);
  Copy("Main/Night", screen);

  Object& row = Scene::Current().Create("Cards", &screen);
  const auto place = [&row](const char* path, float x, float y = -380) -> Object& {
    Object& copy = Copy(path, row);
    copy.transform.SetAnchoredPosition({x, y});
    return copy;
  };
  Object& held = place("Cards/Card2D", -500);
  // The journey finds the card by this name when it presses "Held" below.
  held.name = "Held";
  held.Add<Card2D::Card2DView>()->UpdateView("", star, combos);
  // A slot without a card stands next to one with a card.
  place("Cards/PickableCard", 0).Add<PickableCard::PickableCardView>()->SetCard(nullptr);
  place("Cards/PickableCard", 500).Add<PickableCard::PickableCardView>()->SetCard(players[7]);
  place("Cards/DialogCard", -500, 300).Add<DialogCard::DialogCardView>()->Render(players[3]);
  Object& covered = Scene::Current().Create("Covered", &row);
  covered.transform.SetSize({1000, 474});
  covered.transform.SetAnchoredPosition({250, 300});
  Copy("Cards/GuestOverlay", covered);
  picture("cards");
  // The press lasts until the release below, so the picture between them shows the card while it
  // is held.
  journey.Do("press Held");
  picture("overlay");
  journey.Do("release");
  row.Destroy();

  CardExplorer::ICardExplorerFiller filler{.Title = repository->Teams()[0]->label()};
  // The remainder spreads the owned amounts over 0 to 3: id 8 gives 0 and id 6 gives 2.
  for (const auto& card : repository->All())
    filler.All.push_back({.Card = card, .OwnedAmount = card->id() % 4});
  Object& explorer = Copy("CardExplorer/CardExplorer", screen);
  explorer.Add<CardExplorer::CardExplorerView>()->Init(filler);
  picture("explorer");
  journey.DoAll("click OpenFilter\nwait 0.5\nclick ByCardType");
  picture("filter");
  journey.Do("click CloseFilter");

  LightboxOverlayInfo info;
  info.Card = star;
  info.CombosWithAvailability = combos;
  info.OwnedAmount = 3;
  // The empty callback is tied to the canvas of this screen, which outlives the lightbox.
  info.Pagination = LightboxPagination{{}, {screen.Get<Canvas>()->lifetime, [] {}}};
  info.LightboxActions = {BurnAction{.BurnValue = 120}};
  Get<ILightboxOverlay>()->Show(info);
  picture("lightbox");
  Get<ILightboxOverlay>()->Hide();
  explorer.Destroy();

  auto& picker = CardPicker::PickCardExplorerView::CreateInstance();
  picker.Init({players, {players[2]->id()}, {}, true, true, star->label()}, star);
  picture("picker");
  picker.Remove();

  SectionPicker::Payload clubs{filler.Title};
  for (const auto& team : repository->Teams())
    clubs.Entries.push_back({team->uid(), team->label(), team->uid()});
  auto& sections = SectionPicker::SectionPickerView::CreateInstance();
  sections.Init(clubs);
  picture("sections");
  sections.Remove();
  // The screen covers the home screen, so it has to go before the real sections are clicked.
  screen.Destroy();

  Get<Qel::Sections::ISwitcher>()->To("Explorer");
  // Clicks at two fifths of the width and half the height: 768 540 on a screen of 1920 by 1080.
  journey.DoAll("wait 1\nclick players\nclick players\nwait 0.5\nclick " +
                std::to_string(Runtime::Current().System<Screen>().Width() * 2 / 5) + " " +
                std::to_string(Runtime::Current().System<Screen>().Height() / 2));
  picture("assets");
}

}  // namespace

// The folder widgets-data is deleted before and after, so a run doesn't start with the state of an
// earlier one.
void ShowCardWidgets(const std::string& folder, int width, int height, const std::string& language) {
  const std::filesystem::path data = std::filesystem::path(folder) / "widgets-data";
  std::filesystem::remove_all(data);
  // The block ends the server and the runtime before their data folder is removed.
  std::filesystem::create_directories(data / "server");
  {
    const auto time = std::make_shared<ManualTime>();
    RuntimeOptions options;
    options.headless = false;
    options.time = time;
    options.data = data;
    options.settings = data / "settings.json";
    Runtime runtime(options);
    GameServer server(runtime, {.data = (data / "server").string(),
                                .settings = options.settings.string(),
                                .seed = 1,
                                .eventful = false});
    runtime.System<Screen>().Open("widgets", width, height, Screen::Kind::Hidden);
    runtime.System<CanvasRenderer>();
    runtime.System<Scene>().Load("First");
    // The journey gets the same clock as the runtime, so its waits and the game agree on the time.
    Journey journey(runtime, time);
    journey.DoAll("wait 5\nclick Guest\nwait 5");
    Get<Qel::I18n::IBabel>()->SetLocaleFromQel(language);
    // Leaves the game a second to take up the language before the widgets are built.
    journey.Wait(1);
    ShowEach(journey, folder);
  }
  std::filesystem::remove_all(data);
}
