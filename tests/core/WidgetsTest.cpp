#include <gmock/gmock.h>

#include "core/RegisterTypes.h"
#include "core/localizers/TimeLocalizer.h"
#include "core/localizers/UserLocalizer.h"
#include "core/services/EmblemAtlasLoader.h"
#include "core/views/countdown/Countdowns.h"
#include "core/views/popups/PopupMotion.h"
#include "core/views/remoteimage/EngineUIRemoteImage.h"
#include "core/views/transientwindows/TransientUpperWindowView.h"
#include "core/views/users/UserItemView.h"
#include "core/views/users/UserLevelView.h"
#include "engine/inject/Context.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RawImage.h"
#include "framework/RegisterTypes.h"
#include "framework/async/Timing.h"
#include "framework/i18n/Babel.h"
#include "framework/i18n/backends/StaticBackend.h"
#include "framework/remote/SmartfoxRealtimeApi.h"
#include "framework/suspending/Suspender.h"
#include "tests/support/EngineTest.h"

using namespace Core;
using testing::ElementsAre;

namespace {

// Loads end when the test calls for it.
struct TestTextures : Services::ITextureLoader {
  // Static, because the context creates the loader and the tests reach the list through the type
  // alone.
  static inline std::vector<std::pair<std::string, std::function<void()>>> asked;
  void GetRemoteTexture(const std::string& url, Lifetime& lifetime,
                        std::function<void(std::shared_ptr<Texture>)> done) override {
    // The answer is kept until a test calls it. By then the view may have given up the request, so
    // the lifetime is watched and done is skipped once it has ended.
    asked.emplace_back(url, [watch = lifetime.Watched(), done, url] {
      if (watch.Alive()) done(std::make_shared<Texture>(url, Pixels()));
    });
  }
};
// The promise is never fulfilled, so widgets have to manage without their sprites.
struct NoSprites : Services::ISpriteLoader {
  Promise<std::shared_ptr<Sprite>> Request(const std::string&) override {
    return Promise<std::shared_ptr<Sprite>>([](auto) {});
  }
};
// Fixes the world to head to head, which makes a badge without further details show level_h2h.
struct HeadToHead : Services::IWorldResolver {
  bool InNoWorld() const override { return false; }
  bool InClassic() const override { return false; }
  bool InEvolution() const override { return false; }
  bool InHeadToHead() const override { return true; }
  bool InReality() const override { return false; }
  void ToClassic() override {}
  void ToEvolution() override {}
  void ToHeadToHead() override {}
  void ToReality() override {}
};
// Records the calls in order, so a test can check their sequence as well as their number.
struct Presenter : Services::IUserInfoPresenter {
  static inline std::vector<std::string> calls;
  void PopupShow(const std::shared_ptr<Models::User>& user) override {
    calls.push_back("popup " + user->label());
  }
  void OverlayShow(const std::shared_ptr<Models::User>& user) override {
    calls.push_back("show " + user->label());
  }
  void OverlayHide() override { calls.push_back("hide"); }
};

struct NoTooltips : Qel::UI::Tooltip::ITooltipPresenter {
  void Show(const Qel::UI::Tooltip::TooltipInfo&) override {}
  void Hide() override {}
};

struct TestContext : Context {
  void MapBindings() override {
    const auto babel =
        std::make_shared<Qel::I18n::Babel>(std::make_shared<Qel::I18n::Backends::StaticBackend>());
    babel->SetLocaleFromQel("en");
    injector.Bind<Qel::I18n::IBabel>().To(babel);
    injector.Bind<Qel::Async::ITiming>().To<Qel::Async::Timing>().AsSingleton();
    injector.Bind<Qel::Remote::IRealtimeApi>().To<Qel::Remote::SmartfoxRealtimeApi>().AsSingleton();
    injector.Bind<Qel::Suspending::ISuspender>().To<Qel::Suspending::Suspender>().AsSingleton();
    injector.Bind<Services::ITextureLoader>().To<TestTextures>().AsSingleton();
    injector.Bind<Services::ISpriteLoader>().To<NoSprites>().AsSingleton();
    injector.Bind<Services::IWorldResolver>().To<HeadToHead>().AsSingleton();
    injector.Bind<Services::IUserInfoPresenter>().To<Presenter>().AsSingleton();
    injector.Bind<Qel::UI::Tooltip::ITooltipPresenter>().To<NoTooltips>().AsSingleton();
    injector.Bind<Services::EmblemAtlasLoader>().AsSingleton();
    auto& beat = *Scene::Current().Create("Beat").Add<Qel::Timing::EngineBeat>();
    beat.Begin(1);
    // Bound under the key BySecond to the component in the scene, so the container refers to it
    // instead of creating one.
    injector.Bind<Qel::Timing::IBeat>(Qel::Timing::BeatType::BySecond).To(beat);
    injector.Bind<Localizers::ITimeLocalizer>().To<Localizers::TimeLocalizer>().AsSingleton();
    injector.Bind<Localizers::IUserLocalizer>().To<Localizers::UserLocalizer>().AsSingleton();
    injector.Bind<Controllers::IUserController>().To<Controllers::UserController>().AsSingleton();
    injector.Bind<Controllers::IGameConfigController>().To<Controllers::GameConfigController>().AsSingleton();
  }
};

class WidgetsTest : public EngineTest {
 protected:
  Object& ground = scene.Create("Ground");
  WidgetsTest() {
    RegisterFrameworkTypes();
    RegisterCoreTypes();
    ground.Add<Canvas>();
    scene.Create("Root").Add<ContextRoot<TestContext>>();
    // The lists outlive a single test and would otherwise still hold its entries.
    TestTextures::asked.clear();
    Presenter::calls.clear();
  }
  Object& Copy(const char* path) {
    return Template::Copy(Resources::Current().Load<Template>(path), &ground);
  }
};

std::shared_ptr<Models::User> Player(const char* name) {
  // The two levels differ so that a badge reveals which one it took.
  return Make<Models::User>({{"uid", name}, {"label", name}, {"level_h2h", 7}, {"level_classic", 3}});
}

}  // namespace

TEST_F(WidgetsTest, ARowShowsAPlayerAndLeadsToHisDetails) {
  Object& row = Copy("Core/UserRow");
  auto* view = row.Add<Views::Users::UserItemView>();
  view->SetUser(Player("Noa"));
  Pointer& pointer = runtime.System<Pointer>();
  const Vector2 middle{static_cast<float>(960), 720};
  Advance(1);
  pointer.Press(middle);
  Advance(0.1);
  pointer.Release(middle);
  pointer.Press(middle);
  Advance(1);
  pointer.Release(middle);
  // The first press lasts 0.1 seconds and counts as a tap: the overlay goes and the popup opens.
  // The second lasts a second and only shows and hides the overlay.
  EXPECT_THAT(Presenter::calls, ElementsAre("show Noa", "hide", "popup Noa", "show Noa", "hide"));
  Label& name = *row.Get<Views::Users::UserItemMapping>()->Username;
  view->SetUser(Player("<s>Bo"));
  // Each of the five characters has to be drawn; a tag that was understood as markup would leave
  // fewer clusters.
  EXPECT_EQ(name.Clusters().size(), name.Text().size()) << "A name is no markup.";
  view->SetUser(nullptr);
  EXPECT_EQ(name.Text(), "");
}

TEST_F(WidgetsTest, ABadgeShowsTheLevelOrTheDivision) {
  Object& badge = Copy("Core/LevelBadge");
  auto* view = badge.Add<Views::Users::UserLevelView>();
  const auto& ui = *badge.Get<Views::Users::UserLevelMapping>();
  const auto& number = *ui.Division->UserDivisionNumber;
  // The badge stays hidden until something is rendered.
  EXPECT_FALSE(badge.ActiveSelf());
  view->Render(Player("Noa"), {});
  EXPECT_EQ(ui.UserLevelText->Text(), "7");
  // With "cup" the classic level is shown, 3 instead of 7.
  view->Render(Player("Noa"), "cup");
  EXPECT_EQ(ui.UserLevelText->Text(), "3");

  // Divisions have to be switched on in the config before a badge shows them.
  Context::Current()->injector.Get<Controllers::IGameConfigController>()->Config().Update(
      {{"divisions", ValueDictionary{{"enabled", true}}}});
  view->Render(1, "unlimited", "second_3");
  // Both texts are checked at once: the level is empty and the division number is 3, taken from
  // the end of "second_3".
  EXPECT_EQ(ui.UserLevelText->Text() + "/" + number.Text(), "/3");
  view->Render(1, "unlimited", "last");
  EXPECT_EQ(number.Text(), "");
  // Level 0 without a division leaves nothing to show, so the badge hides again.
  view->Render(0, "unlimited", {});
  EXPECT_FALSE(badge.ActiveSelf());
}

TEST_F(WidgetsTest, OnlyTheLatestPictureCounts) {
  Object& object = scene.Create("Picture", &ground);
  auto* shown = object.Add<RawImage>();
  auto* view = object.Add<Views::RemoteImage::EngineUIRemoteImage>();
  for (const char* url : {"u1", "u1", "u2"}) view->Render(url);
  // Rendering the same address twice asks only once, hence two requests for three calls.
  ASSERT_EQ(TestTextures::asked.size(), 2u);
  // The answer for u1 arrives after u2 was asked for and must not be shown.
  TestTextures::asked[0].second();
  EXPECT_FALSE(shown->GetTexture());
  TestTextures::asked[1].second();
  EXPECT_TRUE(shown->GetTexture());
  view->Clear();
  EXPECT_FALSE(shown->GetTexture());
}

TEST_F(WidgetsTest, ACountdownFillsUpAndStandsStill) {
  Object& bar = Copy("Core/ProgressCountdown");
  auto* holder = bar.Get<Views::Countdown::CountdownHolder>();
  holder->Init(Make<Models::Countdown>({{"total", 30000}, {"left", 15000}}));
  // The value is the share that has passed: 15000 of 30000 are left, which gives 0.5.
  EXPECT_FLOAT_EQ(holder->NormalizedTime(), 0.5f);
  const auto& highlight = *bar.Get<Views::Countdown::CountDownHighlight>();
  const auto height = [&] { return highlight.WobbleAnimator->Animator->GetTransform().LocalScale().y; };
  Advance(0.15);
  EXPECT_GT(height(), 1.05f);
  // Together with the 0.15 above this makes 7.5 seconds, so 22500 of 30000 have passed and the
  // wobble has died down.
  Advance(7.35);
  EXPECT_EQ(height(), 1);
  EXPECT_NEAR(holder->NormalizedTime(), 0.75f, 0.01f);
  EXPECT_NE(highlight.Image->GetColor(), *highlight.OscillationBaseColor);
  holder->Init(Make<Models::Countdown>({{"total", 30000}, {"left", 30000}, {"paused", true}}));
  // A paused countdown doesn't move: the value stays at 0 and the highlight returns to its base
  // color.
  Advance(2);
  EXPECT_EQ(holder->NormalizedTime(), 0);
  EXPECT_TRUE(holder->Pause->GetObject().ActiveSelf());
  EXPECT_EQ(highlight.Image->GetColor(), *highlight.OscillationBaseColor);
  holder->Init(nullptr);
  EXPECT_FALSE(bar.ActiveSelf());
  // A highlight without a holder has to get through its frames without failing.
  scene.Create("No holder").Add<Views::Countdown::CountDownHighlight>();
  Frames(2);

  Localizers::TimeLocalizer time;
  // The three texts are joined: a full day stays 24 hours, and a negative time shows as zero.
  EXPECT_EQ(time.Countdown(86400) + time.Countdown(59) + time.Countdown(-3), "24:00:0000:00:5900:00:00");
  Object& text = Copy("Core/Countdown");
  // The largest int, 2147483647 seconds, is 596523:14:07. The label has to count down from there
  // without overflowing.
  text.Add<Views::Countdown::CountdownView>()->StartCountdown(std::numeric_limits<int>::max());
  Advance(2);
  EXPECT_EQ(text.Get<Views::Countdown::CountdownMapping>()->CountdownLabel->Text(), "596523:14:06");
}

TEST_F(WidgetsTest, APopupStaysInPlaceUntilItIsDismissed) {
  using namespace Views::Popups;
  // Gives the motion a component as its owner, as it would have in a real popup.
  struct Popup : Component {
    PopupMotion motion{*this, Transition::Appearing};
  };
  Object& object = scene.Create("Popup", &ground);
  auto& dialog = *scene.Create("Dialog", &object).Add<CanvasGroup>();
  auto& backdrop = *scene.Create("Backdrop", &object).Add<CanvasGroup>();
  PopupMotion& motion = object.Add<Popup>()->motion;
  motion.Init(dialog, backdrop);
  motion.Show();
  // Both start invisible; the sum of 2 further down means that both are fully visible.
  EXPECT_EQ(dialog.Alpha() + backdrop.Alpha(), 0);
  Advance(0.4);
  motion.Show();  // what it shows is refreshed
  EXPECT_EQ(dialog.Alpha() + backdrop.Alpha(), 2);
  EXPECT_FLOAT_EQ(dialog.GetTransform().LocalScale().x, 1);

  // The callback belongs to a finished hide. Showing the popup again after 0.1 seconds cancels the
  // hide, so the callback must not run.
  motion.Hide([] { ADD_FAILURE() << "it has come back before it was gone"; });
  Advance(0.1);
  motion.Show();
  Advance(0.4);
  EXPECT_EQ(dialog.Alpha(), 1);
  motion.Dismiss();
  // After Dismiss a further Show can't bring the popup back, and the object leaves the scene.
  motion.Show();
  Advance(0.4);
  EXPECT_FALSE(scene.Find("Popup"));
}

TEST_F(WidgetsTest, AWindowFromAboveStaysForAMoment) {
  using namespace Views::TransientWindows;
  // Builds an object with a given size and height, used both for the markers and for the parts of
  // the window.
  const auto place = [&](const char* name, float y, Vector2 size) -> Object& {
    Object& object = scene.Create(name, &ground);
    object.transform.SetSizeDelta(size);
    object.transform.SetAnchoredPosition({0, y});
    return object;
  };
  Object& window = place("Window", 0, {1000, 1000});
  auto* markers = window.Add<TransientPositionsMapping>();
  // The dialog comes to rest at the In marker, at 400. The Fix marker lies just 10 below it and
  // limits how far a finger can pull.
  markers->FullSizeRect = &place("Full", 0, {1000, 1440}).transform;
  markers->InMarkerRect = &place("In", 400, {600, 200}).transform;
  markers->OutMarkerRect = &place("Out", 900, {600, 200}).transform;
  markers->FixMarkerRect = &place("Fix", 390, {600, 200}).transform;
  auto* ui = window.Add<TransientWindowMapping>();
  ui->PositionMapping = markers;
  Object& dialog = place("Dialog", 0, {600, 200});
  ui->Dialog = dialog.Add<CanvasGroup>();
  ui->HitAreaDialog = place("Hits", 0, {600, 200}).Add<CanvasGroup>();
  ui->HitAreaTransform = &ui->HitAreaDialog->GetTransform();

  auto* view = window.Add<TransientUpperWindowView>();
  // Adding the view hides the window until Present is called.
  EXPECT_FALSE(window.ActiveSelf());
  view->Present();
  Advance(0.5);
  EXPECT_FLOAT_EQ(dialog.transform.LocalPosition().y, 400);
  Advance(2.2);
  EXPECT_EQ(ui->Dialog->Alpha(), 1);

  PointerEvent finger{.position = {960, 1000}};
  view->OnPointerDown(finger);
  // The window would have left by now, but a finger on it stops the time.
  Advance(5);  // held
  EXPECT_EQ(ui->Dialog->Alpha(), 1);
  finger.position.y = 900;
  view->OnDrag(finger);
  // The finger moves by 100, the dialog only from 400 to 390, where the Fix marker holds it.
  EXPECT_FLOAT_EQ(dialog.transform.LocalPosition().y, 390);
  view->OnPointerUp(finger);
  // The stay starts anew with the release: the window is still there after 2 seconds and gone
  // after 3.6.
  Advance(2);
  EXPECT_TRUE(window.ActiveSelf());
  Advance(1.6);
  EXPECT_FALSE(window.ActiveSelf());

  view->Present();
  Advance(0.2);
  // A touch during the entrance must neither cut the stay short nor keep the window for good, so
  // it is there after 2 seconds and gone after 3.5.
  view->OnPointerDown(finger);  // a tap on its way in
  view->OnPointerUp(finger);
  Advance(2);
  EXPECT_TRUE(window.ActiveSelf());
  Advance(1.5);
  EXPECT_FALSE(window.ActiveSelf());
}
