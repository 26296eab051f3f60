/*
 * Checks how card pictures are requested, composed, shared and given back, from the image on the
 * canvas down to the layers of one design. Most tests set a card, let a frame pass so that the
 * load goes out, and then have LateAssets answer it. These steps need this order, because an
 * answer reaches just the loads already asked for. The context creates the asset manager itself,
 * so its record of loads is static and the fixture empties it before each test. The later tests
 * open a design or a label directly and look at its texts and geometry.
 */
#include <gmock/gmock.h>

#include "assets/services/IAssetManager.h"
#include "cards/RegisterTypes.h"
#include "cards/composedcardrenderer/Bindings.h"
#include "cards/composedcardrenderer/behaviours/CardTexture.h"
#include "cards/composedcardrenderer/behaviours/EngineUICardImage.h"
#include "cards/composedcardrenderer/views/CardRenderer.h"
#include "cards/composedcardrenderer/views/ComposedCardView.h"
#include "cards/shared/views/Card3D.h"
#include "core/localizers/CardLocalizer.h"
#include "core/services/teamlogo/TeamLogoResolver.h"
#include "engine/device/Machine.h"
#include "engine/inject/Context.h"
#include "framework/RegisterTypes.h"
#include "framework/async/Timing.h"
#include "framework/i18n/Babel.h"
#include "tests/support/UiTest.h"

using namespace ComposedCardRenderer;
using Behaviours::CardTexture;
using Behaviours::EngineUICardImage;
using Core::Models::Card;
using Core::Models::CardRenderInfo;
using testing::ElementsAre;

namespace {

// Loads end when the test calls for it.
struct LateAssets : Assets::Services::IAssetManager {
  struct Asked {
    std::function<void(std::shared_ptr<void>)> done;
    std::function<void(std::exception_ptr)> failed;
  };
  // Keeps the names of the loads since the test began, in order, while asked holds just those
  // still open.
  static inline std::vector<std::string> names;
  static inline std::vector<Asked> asked;
  static void Answer() {
    // The list is emptied before the first callback runs. A load that a callback asks for thus
    // lands in the new list and waits for the next Answer, instead of disturbing this loop.
    for (const Asked& load : std::exchange(asked, {})) load.done(std::make_shared<Texture>("photo", 8, 8));
  }

  bool IsAvailable(const std::string&) const override { return true; }
  void ClearCache() override {}
  void Forget(const std::string&) override {}
  void Reset() override {}
  // Records the request and returns, whatever type is wanted; each answer is later an 8 by 8
  // texture called photo.
  void Request(std::type_index, const std::string& name, std::function<void(std::shared_ptr<void>)> done,
               std::function<void(std::exception_ptr)> failed) override {
    names.push_back(name);
    asked.push_back({done, failed});
  }
};

struct GermanNames : Core::Localizers::ICardLocalizer {
  std::string Label(const Card* card) const override {
    // Translates a single label, so finding the German text proves that it came through the
    // localizer.
    return card && card->label() == "Iron Wall" ? "Eiserne Mauer" : "";
  }
  std::string Label(int) const override { return ""; }
  std::string EngineObjectName(const Card*) const override { return ""; }
};

struct CardContext : Context {
  void MapBindings() override {
    injector.Bind<Qel::Async::ITiming>().To<Qel::Async::Timing>().AsSingleton();
    injector.Bind<Qel::I18n::IBabel>().To<Qel::I18n::Babel>().AsSingleton();
    injector.Bind<Assets::Services::IAssetManager>().To<LateAssets>().AsSingleton();
    injector.Bind<Core::Services::TeamLogo::ITeamLogoResolver>()
        .To<Core::Services::TeamLogo::TeamLogoResolver>()
        .AsSingleton();
    injector.Bind<Core::Localizers::ICardLocalizer>().To<GermanNames>().AsSingleton();
    ComposedCardRenderer::Bindings::Perform(*this);
  }
};

// The place serves as the id and as part of the file name, so card 2 asks for club/2_0. A setup of
// 0 has a design, 77 has none. Each call makes a new object, so two cards of one place are equal
// in content but not the same pointer.
std::shared_ptr<Card> MakeCard(int place, int setup = 0) {
  const ValueDictionary slice{{"slice_uid", "club"}, {"slice_x_index", place}};
  return Make<Card>({{"id", place},
                     {"composed_setup", setup},
                     {"front", Make<Core::Models::CardImage>(slice)},
                     {"pos", std::vector<std::string>{"F", "M"}}});
}

class CardPictureTest : public UiTest {
 protected:
  CardPictureTest() {
    RegisterFrameworkTypes();
    RegisterCardTypes();
    // With this memory a picture is 512 wide at low quality and 1024 at medium, the widths that
    // the tests expect.
    runtime.System<Machine>().memory = 3000;
    canvas.tag = "Sections";
    // Static, so what an earlier test left must go before the new context can ask for anything.
    LateAssets::names.clear();
    LateAssets::asked.clear();
    scene.Create("Root").Add<ContextRoot<CardContext>>();
  }
  EngineUICardImage& Picture(Resolution::Quality quality = Resolution::Quality::Medium) {
    // This size has no say in the width of the picture unless NeverGrows is set.
    Object& object = Make<RawImage>("Card", {0, 0, 100, 140});
    auto* picture = object.Add<EngineUICardImage>();
    picture->ComposedQuality = quality;
    picture->PostConstruct();
    return *picture;
  }
  // SetCard alone loads nothing; the frame sends the request. Answer then serves all open loads,
  // those of other pictures too.
  void Show(EngineUICardImage& picture, std::shared_ptr<const Card> card) {
    picture.SetCard(std::move(card));
    Frames();
    LateAssets::Answer();
  }
  static std::shared_ptr<Texture> Seen(const EngineUICardImage& picture) {
    return picture.Get<RawImage>()->GetTexture();
  }
};

}  // namespace

TEST_F(CardPictureTest, ThoseWhoShowACardInOneSizeShareItsPicture) {
  EngineUICardImage &one = Picture(), &other = Picture(), &small = Picture(Resolution::Quality::Low);
  Show(one, MakeCard(1));
  Show(other, MakeCard(1));
  Show(small, MakeCard(1));
  // Holding the texture here keeps its address from being given to a new one, so the comparisons
  // below can be relied on.
  const std::shared_ptr<Texture> shared = Seen(one);
  ASSERT_TRUE(shared);
  EXPECT_EQ(Seen(other), shared);
  EXPECT_EQ(shared->Width(), 1024);
  EXPECT_EQ(shared->Height(), 1428);
  EXPECT_EQ(Seen(small)->Width(), 512);

  // The other picture still shows the texture, so it mustn't be drawn over for card 2. Once that
  // one is destroyed too, nobody holds it and card 3 may have it.
  one.Clear();
  EXPECT_FALSE(Seen(one));
  Show(one, MakeCard(2));
  EXPECT_NE(Seen(one), shared) << "it is still shown";
  other.GetObject().Destroy();
  Frames();
  EngineUICardImage& next = Picture();
  Show(next, MakeCard(3));
  EXPECT_EQ(Seen(next), shared) << "it is free for another card";
}

TEST_F(CardPictureTest, APictureThatIsClearedAndThenDestroyedIsForgotten) {
  for (int place = 1; place <= 3; ++place) {
    EngineUICardImage& picture = Picture();
    Show(picture, MakeCard(place));
    // One asker in each round shows that the picture of the round before is no longer counted.
    EXPECT_EQ(scene.FindFirst<Views::CardRenderer>()->Askers(), 1);
    // Clearing and destroying both give the picture back; together they must count once.
    picture.Clear();
    picture.GetObject().Destroy();
    Frames();
  }
  EXPECT_EQ(scene.FindFirst<Views::CardRenderer>()->PicturesHeld(), 0);
}

TEST_F(CardPictureTest, OnlyWhatIsShownInTheEndIsLoadedAndSeen) {
  EngineUICardImage& picture = Picture();
  picture.SetCard(MakeCard(1));
  // Replaces the first card within the same frame, so nothing is loaded for card 1.
  picture.SetCard(MakeCard(2));
  Frames();
  EXPECT_THAT(LateAssets::names, ElementsAre("evo/club/2_0"));
  picture.SetCard(MakeCard(3));  // before the second one has come
  LateAssets::Answer();
  // The answer belonged to card 2, which is no longer wanted, so it mustn't appear in the place of
  // card 3.
  EXPECT_FALSE(Seen(picture));
  Frames();
  LateAssets::Answer();
  EXPECT_TRUE(Seen(picture));
  // Another Card object with the same content, which must be recognised as the one shown.
  Show(picture, MakeCard(3));
  EXPECT_EQ(LateAssets::names.size(), 2u) << "the same picture isn't loaded again";

  Show(picture, MakeCard(4));
  picture.SetCard(MakeCard(5));
  Frames();
  // Destroyed while the load for card 5 is open. The answer then calls back for a picture that is
  // gone, and the test ends well if that does no harm.
  picture.GetObject().Destroy();
  Frames();
  LateAssets::Answer();
}

TEST_F(CardPictureTest, CardsWithoutADesignAreShownAsTheyWereDownloaded) {
  // Three ways to get a plain download: a card without a design, a picture told to show the
  // original, and a bare slice. All three load from cards/ and not from evo/.
  EngineUICardImage &plain = Picture(), &original = Picture(), &slice = Picture();
  original.forceOriginal = true;
  Show(plain, MakeCard(1, 77));
  Show(original, MakeCard(2));
  slice.SetSlice(MakeCard(3)->front());
  Frames();
  EXPECT_THAT(LateAssets::names, ElementsAre("cards/club/1_0", "cards/club/2_0", "cards/club/3_0"));
  EXPECT_EQ(Seen(plain)->name, "photo");
  EngineUICardImage& again = Picture();
  again.SetCard(MakeCard(1, 77));
  Frames();
  EXPECT_EQ(Seen(again), Seen(plain)) << "it needn't be loaded while somebody shows it";
  // The first two loads were answered by Show and the second viewer of card 1 asked for none, so
  // the open one belongs to the slice.
  LateAssets::asked.at(0).failed(std::make_exception_ptr(std::runtime_error("lost")));
  EXPECT_TRUE(TakeLog("lost"));
  // A failed download leaves a texture one pixel wide.
  EXPECT_EQ(Seen(slice)->Width(), 1);

  EngineUICardImage& composed = Picture();
  composed.SetCard(MakeCard(4));
  Frames();
  LateAssets::asked.back().failed(std::make_exception_ptr(std::runtime_error("lost")));
  EXPECT_TRUE(TakeLog("lost"));
  EXPECT_EQ(Seen(composed)->Width(), 1024) << "a card without its player";
}

TEST_F(CardPictureTest, ADownloadedPictureDoesNotWaitForThoseThatAreComposed) {
  std::vector<EngineUICardImage*> pictures;
  for (int place = 1; place <= 4; ++place) {
    pictures.push_back(&Picture());
    // Cards 1 to 3 are composed and card 4 is a plain download. After one round of answers the
    // third is still waiting its turn, but the fourth, though asked for last, is there.
    pictures.back()->SetCard(MakeCard(place, place == 4 ? 77 : 0));
  }
  Frames();
  LateAssets::Answer();
  EXPECT_FALSE(Seen(*pictures[2]));
  EXPECT_TRUE(Seen(*pictures[3]));
}

TEST_F(CardPictureTest, ABurstOfLoadsInTheSceneIsOverHalfASecondAfterTheLast) {
  const auto suspender = Context::Current()->injector.Get<Services::ITextureSuspender>();
  std::string heard;
  // Declared after heard, which the listeners write to, so it is destroyed first.
  Lifetime lifetime;
  suspender->LoadingStartedSignal.AddListener(lifetime, [&] { heard += "started "; });
  suspender->LoadingFinishedSignal.AddListener(lifetime, [&] { heard += "finished "; });
  auto* card = Make<RawImage>("Card", {}).Add<CardTexture>();
  const std::shared_ptr<Card> first = MakeCard(1), second = MakeCard(2);
  // Two fills in a row count as one burst: started is heard once. The image stays switched off
  // until its texture has come.
  card->Fill(first->front(), CardRenderInfo(first));
  card->Fill(second->front(), CardRenderInfo(second));
  EXPECT_FALSE(card->Get<RawImage>()->Enabled());
  LateAssets::Answer();
  EXPECT_TRUE(card->Get<RawImage>()->Enabled());
  // Shorter than the half second of quiet that ends a burst, so the next fill carries the same one
  // on.
  Advance(0.4);
  card->Fill(first->front(), CardRenderInfo(first));
  // However long it takes, an open load keeps the burst going.
  Advance(1);
  EXPECT_EQ(heard, "started ");
  // Destroying the card ends its open load, and the half second counts from here: nothing after
  // 0.4, finished after 0.6.
  card->GetObject().Destroy();
  Advance(0.4);
  EXPECT_EQ(heard, "started ");
  Advance(0.2);
  EXPECT_EQ(heard, "started finished ");
}

TEST_F(CardPictureTest, ACardInTheSceneShowsWhetherItIsTrained) {
  Object& object = Open(R"(<Object mapping="Card3DMapping">
      <RawImage field="CardTexture"><Component type="CardTexture"/></RawImage><Object name="Mark" field="IsTrained" mapping="TrainedCardMapping"/></Object>)");
  auto* view = object.Add<Shared::Views::Card3D::Card3DView>();
  const auto boost = ::Make<Core::Models::CardBoost>({{"trained", true}});
  view->Render(MakeCard(1), boost.get());
  // Checked without a frame in between: the card in the scene sends its request from Render
  // itself.
  EXPECT_THAT(LateAssets::names, ElementsAre("evo/club/1_0"));
  EXPECT_TRUE(object.Find("Mark")->ActiveSelf());
  // Without a boost the mark of the card before must go out again.
  view->Render(MakeCard(2), nullptr);
  EXPECT_FALSE(object.Find("Mark")->ActiveSelf());
}

TEST(ResolutionTest, FollowsTheDevicesMemory) {
  using enum Resolution::Quality;
  const struct {
    int ram, low, medium;
  } devices[] = {{3000, 512, 1024}, {1024, 256, 512}, {400, 256, 256}, {0, 256, 512}};
  for (const auto& [ram, low, medium] : devices) {
    const Resolution::ResolutionResolver resolver{ram};
    EXPECT_EQ(resolver.Resolve(Low), low) << ram;
    EXPECT_EQ(resolver.Resolve(Medium), medium) << ram;
    // High gives no more than Medium on any of these devices.
    EXPECT_EQ(resolver.Resolve(High), medium) << ram;
  }
}

TEST_F(CardPictureTest, APictureIsNoFinerThanItIsSeen) {
  EngineUICardImage& picture = Picture();
  // Ties the width to the size on screen: 100 needs 128 and 500 needs 512, where medium quality
  // alone would give 1024.
  picture.NeverGrows = true;
  Show(picture, MakeCard(1));
  EXPECT_EQ(Seen(picture)->Width(), 128);
  const auto resize = [&](Vector2 size) {
    picture.GetTransform().SetSize(size);
    Frames();
    LateAssets::Answer();
  };
  resize({500, 700});
  EXPECT_EQ(Seen(picture)->Width(), 512);
  // Made smaller again, the picture keeps the finer texture.
  resize({100, 140});
  EXPECT_EQ(Seen(picture)->Width(), 512) << "the fine one is there";
}

TEST_F(CardPictureTest, ACardsNameIsPrintedInThePlayersLanguage) {
  constexpr int AddOn = 4;
  const std::shared_ptr<Card> card = MakeCard(1, AddOn);
  card->Update({{"label", "Iron Wall"}});
  Show(Picture(), card);
  std::set<std::string> printed;
  for (const Object* root : scene.Roots()) {
    // The text is printed on the design and not on the image that shows the card, so the whole
    // scene is searched, inactive labels included.
    for (const Label* label : root->GetAllInChildren<Label>(true)) printed.insert(label->Text());
  }
  EXPECT_THAT(printed, testing::Contains("Eiserne Mauer"));
}

TEST_F(CardPictureTest, LayersShowWhatTheirCardSays) {
  Object& design = Open(R"(
<Object mapping="ComposedCardMapping">
  <Object field="Values" mapping="ValuesMapping"><Label field="Sum"/></Object>
  <Label name="Split" field="Texts" mapping="TextSplitterMapping" InfoType="Miscellaneous" SplitSeparators="-"
         SplitOutput="2; 0; 5" Texts="."/>
  <Label name="Name" field="Texts" mapping="NameSurnameStylerMapping" Texts=".">
    <Value field="SurNameStyleTags" StyleTag="&lt;b&gt;" CloseTag="&lt;/b&gt;"/>
  </Label>
  <Label name="Goals" field="Texts" mapping="TextMapping" InfoType="Goals" Go="." Texts="."/>
  <Object name="Where" field="PositionDependents" mapping="PositionMapping">
    <Object name="F"/><Object name="M_F"/><Object name="M_D"/>
  </Object>
  <RawImage name="Foil" field="ShinyOverlays" mapping="ShinyOverlayMapping" OverlayImage="." shader="Graphic"/>
</Object>)");
  auto* view = design.Add<Views::ComposedCardView>();
  auto text = [&](const char* name) { return design.Find(name)->Get<Label>()->Text(); };
  Views::ImagePresenters presenters;
  const std::shared_ptr<Card> card = MakeCard(4);
  // Gives a surname but no first name and says nothing of goals, so the layers also meet
  // information that is missing.
  card->Update({{"additional_info",
                 ::Make<Core::Models::AdditionalInfo>({{"miscellaneous", "x-y-z"}, {"surname", "Lind"}})}});
  view->Render(CardRenderInfo(card), presenters);
  // x-y-z splits into three parts, and the output 2; 0; 5 picks z, then x. There is no part 5, so
  // it adds nothing.
  EXPECT_EQ(text("Split"), "zx");
  // The space that would follow the first name stays even without one.
  EXPECT_EQ(text("Name"), " <b>Lind</b>");
  // A layer without a text to show hides the object named by its Go.
  EXPECT_FALSE(design.Find("Goals")->ActiveSelf());
  // The card plays F and M, and the name has to match the whole set: F alone isn't enough, and M_F
  // fits although the card lists F first.
  EXPECT_FALSE(design.Find("Where/F")->ActiveSelf());
  EXPECT_TRUE(design.Find("Where/M_F")->ActiveSelf());
  EXPECT_FALSE(design.Find("Where/M_D")->ActiveSelf());
  const Material::Map foil = design.Find("Foil")->Get<RawImage>()->GetMaterial()->GetMap("_Base");
  // Scale and offset add up to 1 on both axes: 0.8 + 0.2 and 0.9 + 0.1.
  EXPECT_EQ(foil.scale, (Vector2{0.8f, 0.9f}));
  EXPECT_EQ(foil.offset, (Vector2{0.2f, 0.1f}));
}

TEST_F(CardPictureTest, TextsFollowACurve) {
  Object& object = Open(R"(<Label size="1000 100" font="label" text="I I" align="center">
    <Component type="CurveDeformation" VertexCurve="0 0; 0.5 1; 1 0" CurveScale="50"/></Label>)");
  Label& label = *object.Get<Label>();
  Frames();
  auto height = [&](int character) { return label.Clusters().at(character).corners[0].y; };
  const float flat = label.Clusters().at(0).baseline;
  // The curve is 0 at both ends and 1 in the middle, times 50. A short centred text lies near the
  // middle, so it is lifted by most of that.
  EXPECT_GT(height(0), flat + 30);
  label.SetText("IIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIIII");
  Frames();
  // The long text reaches out to where the curve is low, so its first letter sits below the middle
  // one, and the last is about as high as the first.
  EXPECT_LT(height(0), height(27) - 10) << "a new text is bent as well";
  EXPECT_NEAR(height(0), height(53), 15);
}
