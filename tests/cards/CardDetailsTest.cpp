/*
 * Opens small layouts written as markup, puts the card detail views on them and compares the
 * texts, sprites and colours that appear. The fixture registers the types that the layouts name
 * and creates a root whose context binds the services, among them a repository filled with three
 * cards. Each test then opens a layout, adds its view, hands it models and reads the result from
 * the objects. Later calls on the same view check that nothing of the earlier content stays
 * behind.
 */
#include <gmock/gmock.h>

#include "cards/RegisterTypes.h"
#include "cards/shared/views/CardValues.h"
#include "cards/shared/views/ComboCards.h"
#include "cards/shared/views/GoalMatrix.h"
#include "core/Colors.h"
#include "core/services/CardRepository.h"
#include "engine/inject/Context.h"
#include "framework/RegisterTypes.h"
#include "framework/i18n/Babel.h"
#include "framework/i18n/backends/StaticBackend.h"
#include "tests/support/UiTest.h"

using namespace Shared::Views;
using Core::Models::Card;

namespace {

struct NoPictures : ComposedCardRenderer::Services::ICardTextureService {
  Promise<std::shared_ptr<Texture>> Request(const Core::Models::CardRenderInfo&,
                                            ComposedCardRenderer::Services::IRenderIdentifier&,
                                            bool) override {
    // The promise is given no way to settle, so card pictures stay pending and the tests depend on
    // texts and logos alone.
    return Promise<std::shared_ptr<Texture>>([](auto) {});
  }
  void ReleaseRenderTexture(ComposedCardRenderer::Services::IRenderIdentifier&) override {}
};

struct SmallCatalogue : Core::Services::Tools::ICardsConfigLoader {
  void Load(Lifetime&, std::function<void(std::string)> done, std::function<void()>) override {
    // Calls done before Load returns, so the cards are there as soon as the context has made its
    // bindings. Ada alone has a team, which the logo check in the last test relies on.
    done(R"({"teams": [], "cards": [{"id": 1, "label": "Ada", "number": "11", "team_uid": "norrhamn"},
      {"id": 2, "label": "Bo", "number": "12"}, {"id": 3, "label": "Cleo", "number": "13"}]})");
  }
};

struct DetailsContext : Context {
  void MapBindings() override {
    using namespace Core;
    const auto babel =
        std::make_shared<Qel::I18n::Babel>(std::make_shared<Qel::I18n::Backends::StaticBackend>());
    babel->SetLocaleFromQel("en");
    injector.Bind<Qel::I18n::IBabel>().To(babel);
    injector.Bind<Services::ICardRepository>().To<Services::CardRepository>().AsSingleton();
    injector.Bind<Localizers::ICardLocalizer>().To<Localizers::CardLocalizer>().AsSingleton();
    injector.Bind<Localizers::ITypeLocalizer>().To<Localizers::TypeLocalizer>().AsSingleton();
    injector.Bind<Services::TeamLogo::ITeamLogoResolver>()
        .To<Services::TeamLogo::TeamLogoResolver>()
        .AsSingleton();
    injector.Bind<ComposedCardRenderer::Services::ICardTextureService>().To<NoPictures>().AsSingleton();
    SmallCatalogue catalogue;
    // Has to follow the bindings above, as it asks the injector for the repository. The catalogue
    // can be a local because its Load stores nothing and finishes at once.
    injector.Get<Services::ICardRepository>()->LoadFrom(catalogue, lifetime, [] {}, [] {});
  }
};

class CardDetailsTest : public UiTest {
 protected:
  CardDetailsTest() {
    // The layouts name mappings and components as text, so their types must be registered before a
    // test calls Open.
    RegisterFrameworkTypes();
    RegisterCardTypes();
    scene.Create("Root").Add<ContextRoot<DetailsContext>>();
  }
  // What is written on the active labels with these names, one after another.
  static std::string Read(const Object& object) {
    std::string text;
    // An empty label still adds its space, so the result also tells how many labels are active.
    for (const Label* label : object.GetAllInChildren<Label>()) text += label->Text() + " ";
    return text;
  }
};

// The order of the labels here is the order in which Read returns them: attack, game control,
// defense, total. Two layouts take this piece in.
const std::string Values =
    R"(<Object field="CardValues" mapping="CardValuesMapping"><Label field="AttackLabel"/>
  <Label field="GameControlLabel"/><Label field="DefenseLabel"/><Label field="TotalLabel"/></Object>)";

}  // namespace

TEST_F(CardDetailsTest, ValuesStandBesideWhatChangesThem) {
  std::string changes;
  // Builds six holders, from DefenseAddition to AttackDeduction. Their order decides where a
  // change turns up in the text that Read returns.
  for (const std::string value : {"Defense", "GameControl", "Attack"}) {
    for (const std::string kind : {"Addition", "Deduction"}) {
      changes +=
          "<Object field='" + value + kind + "Holder'><Label field='" + value + kind + "Value'/></Object>";
    }
  }
  Object& object = Open(R"(<Object mapping="CardRealDataMapping">
    <Object field="BaseValues" mapping="CardValuesWithBoostsMapping">)" +
                        Values + R"(
      <Object field="CardBoosts" mapping="CardBoostMapping" CardBoostHolder=".">
        <Object field="DefenseBoostHolder"><Label field="DefenseBoostValue"/></Object>
        <Object field="GameControlBoostHolder"><Label field="GameControlBoostValue"/></Object>
        <Object field="AttackBoostHolder"><Label field="AttackBoostValue"/></Object>
      </Object>
    </Object>
    <Object field="RealDataHolder">)" +
                        changes + "</Object></Object>");
  auto* view = object.Add<CardRealDataView>();
  // Four spaces stand for the four empty base labels; the holders of boosts and changes are hidden
  // until there is something to show.
  EXPECT_EQ(Read(object), "    ");
  // The arguments don't follow the order of the labels: 2 is defense, 5 attack, 3 game control and
  // 10 the total. The boost list is laid out alike, so -2 goes to defense and 4 to attack.
  const Core::Models::CardValues values(2, 0, 5, 3, 10), change(0, 0, -1, 3, 2);
  const auto boost = ::Make<Core::Models::CardBoost>({{"boost", std::vector<int>{-2, 0, 4, 0, 2}}});
  view->Set(&values, false, boost.get(), &change);
  // Zeros leave their holders hidden: the boost adds only -2 and +4, the change +3 for game
  // control and -1 for attack.
  EXPECT_EQ(Read(object), "5 3 2 10 -2 +4 +3 -1 ");
  // The flag puts a plus before the values, and the null pointers hide the boosts and changes of
  // the call before.
  view->Set(&values, true, nullptr, nullptr);
  EXPECT_EQ(Read(object), "+5 +3 +2 +10 ");
}

TEST_F(CardDetailsTest, ASlotsBonusIsShownInTheColourOfItsLine) {
  Object& object =
      Open(R"(<Object mapping="SlotBonusMapping" DefenderSprite="icons/add" MidfielderSprite="icons/back"
      ForwardSprite="icons/cup"><Image field="BonusBgImage"/><Label field="BonusText"/></Object>)");
  auto* view = object.Add<SlotBonusView>();
  std::vector<int> bonus(15);
  // Slots count from 1 and the list from 0, so these are the slots 5, 6 and 11, one for each line
  // of the team.
  bonus[4] = 1, bonus[5] = 3, bonus[10] = 2;
  const auto card = ::Make<Card>({{"slot_bonus", Value::Of(Core::Models::SlotBonusMatrix(bonus))}});
  const auto& ui = *object.Get<SlotBonusMapping>();
  const struct {
    std::optional<int> slot;
    const char* text;
    std::shared_ptr<Sprite> ground;
  } slots[] = {{5, "+1", ui.DefenderSprite},
               {6, "+3", ui.MidfielderSprite},
               {11, "+2", ui.ForwardSprite},
               {12, "", nullptr},
               {0, "", nullptr},
               {{}, "", nullptr}};
  // A null ground also means that the whole object is hidden. Slot 12 has no bonus and comes right
  // after one that has, so text and sprite must really be cleared. Slot 0 would be index -1 and
  // mustn't be looked up.
  for (const auto& [slot, text, ground] : slots) {
    view->Render(card.get(), slot);
    EXPECT_EQ(ui.BonusText->Text(), text);
    EXPECT_EQ(ui.BonusBgImage->GetSprite(), ground);
    EXPECT_EQ(object.ActiveSelf(), ground != nullptr);
  }
}

TEST_F(CardDetailsTest, TheGoalShowsWhatIsCoveredBeforeWhereIsShot) {
  Object& object =
      Open(R"(<Object mapping="Shared.GoalMatrixMapping" SaveSprite="icons/add" StrikeSprite="icons/cup">
      <Object field="DotHolder"><Image name="0"/><Image name="7"/></Object></Object>)");
  auto* view = object.Add<GoalMatrix::GoalMatrixView>();
  // Cell 7 stands for (1, 1), which fits six cells to a row: 1 * 6 + 1.
  const Image& cell = *object.Find("DotHolder/7")->Get<Image>();
  const Value here = Value::Of(Core::Models::GoalMatrix(1, 1)),
              elsewhere = Value::Of(Core::Models::GoalMatrix(0, 0));
  view->SetCard(::Make<Card>({{"strike_matrix", here}}));
  EXPECT_EQ(cell.GetColor(), Colors::GoalMatrix::StrikeColor);
  // With both matrices on the card the save counts. Were the strike shown instead, this cell would
  // be empty, as the strike lies elsewhere.
  view->SetCard(::Make<Card>({{"strike_matrix", elsewhere}, {"save_matrix", here}}));
  EXPECT_EQ(cell.GetColor(), Colors::GoalMatrix::SaveColor);
  view->SetCard(nullptr);
  EXPECT_EQ(cell.GetColor(), Colors::GoalMatrix::EmptyColor);
}

TEST_F(CardDetailsTest, EveryPartnerHasACardOfHisOwn) {
  // Begins in the middle of a tag, because it is joined to two different openings below: the card
  // that already stands in the holder and the template for further ones.
  const std::string card = R"( mapping="ComboCardMapping"><Label field="CardLabel"/><Label field="TypeLabel"/>
      <Object field="AvailableGo"><CardImage field="CardTexture"/>)" +
                           Values + R"(</Object>
      <Object field="NotAvailableGo"><Object field="TeamLogoGo"><RawImage field="TeamLogoImage"/></Object>
        <Label field="CardNumberText"/></Object></Object>)";
  Object& object =
      Open(R"(<Object mapping="ComboCardsMapping"><Object field="ComboCardsHolder">
      <Object field="UiComboCard")" +
           card + R"(</Object><Template field="ComboCardPrefab"><Object)" + card + "</Template></Object>");
  auto* view = object.Add<ComboCardsView>();
  EXPECT_EQ(Read(object), "");
  const Core::Models::CardValues bonus(1, 0, 2, 0, 3);
  // The flag tells whether the partner is available. Bo is and shows the bonus values; the other
  // two show their numbers instead.
  view->UpdateCards(
      {{{1, bonus, "affinity"}, false}, {{2, bonus, "affinity"}, true}, {{3, bonus, "affinity"}, false}});
  // Asked of the same localizer that the context binds, so the test doesn't depend on the wording.
  const std::string type =
      Context::Current()->injector.Get<Core::Localizers::ITypeLocalizer>()->ComboType("affinity");
  EXPECT_EQ(Read(object), "Ada " + type + " 11 Bo " + type + " +2 +0 +1 +3 Cleo " + type + " 13 ");
  EXPECT_TRUE(object.GetInChildren<ComboCardMapping>()->TeamLogoImage->GetTexture());
  // Fewer cards than before: the first place must change from Ada to Cleo, and the other two must
  // disappear.
  view->UpdateCards({{{3, bonus, "affinity"}, false}});
  EXPECT_EQ(Read(object), "Cleo " + type + " 13 ");
}
