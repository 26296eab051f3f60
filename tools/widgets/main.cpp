// Shows the widgets of the core with short, long, missing and right-to-left names:
//
//   widgets FILE.png
#include <iostream>

#include "backend/catalogue/Emblems.h"
#include "core/localizers/TimeLocalizer.h"
#include "core/localizers/UserLocalizer.h"
#include "core/views/brivantortoken/BrivantorTokenView.h"
#include "core/views/countdown/Countdowns.h"
#include "core/views/users/UserItemView.h"
#include "core/views/users/UserLevelView.h"
#include "engine/inject/Context.h"
#include "engine/render/Surface.h"
#include "engine/render/Theme.h"
#include "engine/resources/Resources.h"
#include "engine/runtime/EngineBeat.h"
#include "engine/templates/Template.h"
#include "shell/GlobalBindings.h"
#include "shell/RegisterTypes.h"
#include "tools/Sheet.h"

using namespace Core;

namespace {

// Drops the request without calling back, so a view stays as it is before its picture arrives, and
// the sheet doesn't depend on a network.
struct NoTextures : Services::ITextureLoader {
  void GetRemoteTexture(const std::string&, Lifetime&,
                        std::function<void(std::shared_ptr<Texture>)>) override {}
};
// The promise is never settled, so whoever waits for the sprite gets neither a result nor an
// error.
struct NoSprites : Services::ISpriteLoader {
  Promise<std::shared_ptr<Sprite>> Request(const std::string&) override {
    return Promise<std::shared_ptr<Sprite>>([](auto) {});
  }
};
// Reports the classic world whatever happens: one query is true, the others are false, and the
// switches do nothing.
struct Classic : Services::IWorldResolver {
  bool InNoWorld() const override { return false; }
  bool InClassic() const override { return true; }
  bool InEvolution() const override { return false; }
  bool InHeadToHead() const override { return false; }
  bool InReality() const override { return false; }
  void ToClassic() override {}
  void ToEvolution() override {}
  void ToHeadToHead() override {}
  void ToReality() override {}
};
struct NoDetails : Services::IUserInfoPresenter {
  void PopupShow(const std::shared_ptr<Models::User>&) override {}
  void OverlayShow(const std::shared_ptr<Models::User>&) override {}
  void OverlayHide() override {}
};

struct GalleryContext : Context {
  void MapBindings() override {
    GlobalBindings::Perform(*this);
    injector.Bind<Services::ITextureLoader>().To<NoTextures>().AsSingleton();
    injector.Bind<Services::ISpriteLoader>().To<NoSprites>().AsSingleton();
    injector.Bind<Services::IWorldResolver>().To<Classic>().AsSingleton();
    injector.Bind<Services::IUserInfoPresenter>().To<NoDetails>().AsSingleton();
    injector.Bind<Localizers::IUserLocalizer>().To<Localizers::UserLocalizer>().AsSingleton();
    injector.Bind<Localizers::ITimeLocalizer>().To<Localizers::TimeLocalizer>().AsSingleton();
    injector.Bind<Controllers::IUserController>().To<Controllers::UserController>().AsSingleton();
    injector.Bind<Controllers::IGameConfigController>().To<Controllers::GameConfigController>().AsSingleton();
    // Bound to an existing component instead of a class. It sits on an object of the current
    // scene, so a scene must exist when the bindings are made.
    injector.Bind<Qel::Timing::IBeat>(Qel::Timing::BeatType::BySecond)
        .To(*Scene::Current().Create("Beat").Add<Qel::Timing::EngineBeat>());
  }
};

// Returns the copy, so that the caller can add a view to it or get one that the template already
// has.
Object& Put(Object& canvas, const char* path, float x, float y) {
  Object& copy = Template::Copy(Resources::Current().Load<Template>(path), &canvas);
  PlaceAt(copy, {x, y});
  return copy;
}

// The name serves as the uid too, so players with different names are different users. They share
// one emblem, and the country may be empty.
std::shared_ptr<Models::User> Player(const char* name, const char* country) {
  return Make<Models::User>({{"uid", name},
                             {"label", name},
                             {"country_iso3", country},
                             {"emblem", Backend::Catalogue::FirstEmblem()}});
}

// Users fill the panel on the left, badges and countdowns the space from x = 1100 on. The order
// matters where the configuration changes between two rows of badges.
void Fill(Object& canvas) {
  Context::Current()->injector.Get<Controllers::IGameConfigController>()->Config().Update(
      {{"codes", ValueDictionary{{"brivantor_token", "AB12CD3"}}}});
  Object& panel = Scene::Current().Create("Panel", &canvas);
  auto* surface = panel.Add<Surface>();
  surface->SetStyle(Runtime::Current().System<Theme>().FindStyle("panel"));
  PlaceAt(panel, {40, 40});
  panel.transform.SetSizeDelta({960, 960});
  // Five rows, 190 apart, begin at 20, 210, 400, 590 and 780, within the panel's height of 960.
  float y = 20;
  // The last entry is a null user, which shows the row without anybody in it.
  for (const auto& user :
       {Player("Al", "ESP"), Player("Noa Linden", ""), Player("Maximiliana von Osterberg-Lindenthal", "FRA"),
        Player("נועה לוי", "ISR"), std::shared_ptr<Models::User>()}) {
    Put(panel, "Core/UserRow", 20, y).Add<Views::Users::UserItemView>()->SetUser(user);
    y += 190;
  }
  // The four modes stand at 1100, 1280, 1460 and 1640. The first two get level 7 and the others
  // 128, so that badges with one and with three digits appear.
  float x = 1100;
  for (const char* mode : {"unlimited", "head_to_head", "reality", "evolution"}) {
    Put(canvas, "Core/LevelBadge", x, 60)
        .Add<Views::Users::UserLevelView>()
        ->Render(x > 1400 ? 128 : 7, mode, {});
    Put(canvas, "Core/GameModeIcon", x + 18, 400).Add<Views::Users::GameModeView>()->Render(mode);
    x += 180;
  }
  // Divisions are turned on after the first row of badges has been rendered without them. The
  // codes are passed again, so the token is there even if an update were to replace the whole
  // configuration.
  Context::Current()->injector.Get<Controllers::IGameConfigController>()->Config().Update(
      {{"divisions", ValueDictionary{{"enabled", true}}},
       {"codes", ValueDictionary{{"brivantor_token", "AB12CD3"}}}});
  x = 1100;
  // Covers names with and without a number. The six badges stand 160 apart, from 1100 to 1900.
  for (const char* division : {"first", "second_3", "third_1", "fourth_2", "last_9", "new"}) {
    Put(canvas, "Core/LevelBadge", x, 230)
        .Add<Views::Users::UserLevelView>()
        ->Render(1, "unlimited", division);
    x += 160;
  }
  Put(canvas, "Core/Countdown", 1100, 540).Add<Views::Countdown::CountdownView>()->StartCountdown(19453);
  Put(canvas, "Core/Token", 1550, 560).Add<Views::BrivantorToken::BrivantorTokenView>();
  // Runs through 90, 50 and 10, which against the total of 100000 gives bars at 90, 50 and 10
  // percent. The middle one is paused.
  int left = 90;
  for (const float at : {720.0f, 820.0f, 920.0f}) {
    // Get instead of Add, as the template brings its holder along.
    Put(canvas, "Core/ProgressCountdown", 1100, at)
        .Get<Views::Countdown::CountdownHolder>()
        ->Init(Make<Models::Countdown>({{"total", 100000}, {"left", left * 1000}, {"paused", left == 50}}));
    left -= 40;
  }
}

}  // namespace

int main(int count, char** arguments) {
  // The count is tested first, so the argument is read only if it exists. A leading dash is
  // refused, so that an option doesn't become the name of a picture.
  if (count != 2 || *arguments[1] == '-') {
    std::cerr << "usage: widgets FILE.png\n";
    return 2;
  }
  try {
    RegisterAllTypes();
    DrawSheet<GalleryContext>(arguments[1], 3, Fill);
    return 0;
  } catch (const std::exception& error) {
    // Exit code 1 means that drawing failed, 2 that the call was wrong.
    std::cerr << error.what() << "\n";
    return 1;
  }
}
