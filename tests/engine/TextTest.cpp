/*
 * Checks the way from marked-up text to placed glyphs: parsing of tags, reordering of
 * right-to-left text, fitting into a width, links and caret places. The first two tests call plain
 * functions without an engine. The label tests create labels on a shared canvas object and read
 * their clusters, the laid-out pieces of text with their corners and baseline. Reading the
 * clusters gives the layout of the current text, so most of these tests need no frame.
 */
#include <algorithm>
#include <set>

#include "base/text/Culture.h"
#include "base/text/Utf8.h"
#include "engine/render/Fonts.h"
#include "engine/render/Label.h"
#include "engine/render/Markup.h"
#include "engine/render/Theme.h"
#include "engine/spare/RightToLeft.h"
#include "tests/support/EngineTest.h"

namespace {

// Turns the order of code points and not of bytes, as each Hebrew letter takes several bytes in
// UTF-8. A vowel sign is a code point of its own and so changes sides with its letter.
std::string Reversed(std::string_view text) {
  std::u32string letters = ToCodePoints(text);
  std::reverse(letters.begin(), letters.end());
  return FromCodePoints(letters);
}

}  // namespace

TEST(MarkupTest, ShowsWhatIsNoTagAndClosesWhatIsOpen) {
  const Markup markup = Markup::Parse("a <b>b <link=terms>Terms</link> 1 < 2 <x>y</x> <color=#FF0000>red");
  // An unknown tag and a lone < stay in the text as they are.
  EXPECT_EQ(markup.text, "a b Terms 1 < 2 <x>y</x> red");
  ASSERT_EQ(markup.spans.size(), 3u);
  // The bold tag is never closed, so its span runs to the end of the text.
  EXPECT_EQ(markup.spans[0].to, markup.text.size());
  EXPECT_EQ(markup.spans[1].id, "terms");
  EXPECT_EQ(markup.text.substr(markup.spans[1].from, markup.spans[1].to - markup.spans[1].from), "Terms");
  EXPECT_EQ(markup.spans[2].color, (Color{1, 0, 0, 1}));
  const Markup capitals = Markup::Parse("ß<b>é</b>").InCapitals();
  EXPECT_EQ(capitals.text, "SSÉ");
  // Offsets count bytes. The ß has become two letters, and the bold part starts behind them.
  EXPECT_EQ(capitals.spans[0].from, 2u);
}

// A right-to-left label places the characters of the reversed text one after another from the right.
TEST(RightToLeftTest, ReadsCorrectlyWhenReversedAndPlacedFromTheRight) {
  struct Case {
    const char *text, *placed;
  };
  // Numbers and Latin words keep their own direction: read from the right, 14 arrives as 41, so
  // that the 1 stands left of the 4. Tags stay whole while the text between them is turned.
  const Case cases[] = {
      {"שלום", "שלום"},
      {"רמה 14", "רמה 41"},
      {"קלף Gold חדש", "קלף dloG חדש"},
      {"(שלום)", "(שלום)"},
      {"קלף f(x)", "קלף (x)f"},
      {"קרא <link=terms>Terms</link>", "קרא <link=terms>smreT</link>"},
      {"שָׁלוֹם", "שָׁלוֹם"},
      {"אב\nגד", "אב\nגד"},
  };
  for (const Case& tried : cases)
    EXPECT_EQ(Reversed(ShapeRightToLeft(tried.text)), tried.placed) << tried.text;
  EXPECT_TRUE(HasRightToLeft("14 ש"));
  EXPECT_FALSE(HasRightToLeft("Šarek 14"));
}

class LabelTest : public EngineTest {
 protected:
  // Gives a label with its text set but without running a frame. The size is the room that the
  // text has to fit into.
  Label& Add(std::string text, Vector2 size, const char* font = "body") {
    Object& object = scene.Create("Label", &canvas);
    object.transform.SetSizeDelta(size);
    auto* label = object.Add<Label>();
    label->SetTextStyle(runtime.System<Theme>().FindText(font));
    label->SetText(std::move(text));
    return *label;
  }
  static float Left(Label& label, int cluster) { return label.Clusters().at(cluster).corners[0].x; }

  Object& canvas = scene.Create("Canvas");
};

TEST_F(LabelTest, TellsOnceAboutEachNewTextWhenItsGeometryIsThere) {
  Label& label = Add("one", {400, 80});
  int told = 0;
  // TextChanged is static and hears of all labels. This lifetime is declared after told and so
  // ends first, which removes the listener before its captured variable is gone.
  Lifetime lifetime;
  Label::TextChanged.AddListener(lifetime, [&](Label& changed) {
    ++told;
    EXPECT_EQ(changed.Clusters().size(), changed.Text().size());
    // A change made inside the listener has to be told as well: "two" and "three" bring the count
    // from 1 to 3.
    if (changed.Text() == "two") changed.SetText("three");
  });
  Frames(2);
  EXPECT_EQ(told, 1);
  label.SetText("two");
  Frames(3);
  EXPECT_EQ(told, 3);
  // The label has this text already, so nothing is told.
  label.SetText("three");
  Frames();
  EXPECT_EQ(told, 3);
}

TEST_F(LabelTest, ShrinksToSixtyPercentAndThenWraps) {
  auto lines = [](Label& label) {
    std::set<float> baselines;
    // Clusters on one line share a baseline, so the number of different baselines is the number of
    // lines.
    for (const Label::Cluster& cluster : label.Clusters()) baselines.insert(cluster.baseline);
    return baselines.size();
  };
  const std::string text = "The server did not answer";
  // The width of 4000 leaves room for the text on one line at its full size.
  const float natural = Add(text, {4000, 200}).NaturalSize().x;
  // At 0.65 shrinking is enough for one line. At 0.5 the text would have to go below 60 percent,
  // so it wraps.
  for (const auto& [share, expected] : {std::pair(1.0f, 1u), {0.65f, 1u}, {0.5f, 2u}}) {
    Label& label = Add(text, {natural * share, 200});
    EXPECT_EQ(lines(label), expected) << share;
    const Label::Cluster& last = label.Clusters().back();
    // Places are measured from the middle of the label, hence half the width, with 1 unit for
    // rounding.
    EXPECT_LE(last.corners[3].x, natural * share / 2 + 1);
    EXPECT_GE(Left(label, 0), -natural * share / 2 - 1);
  }
}

TEST_F(LabelTest, ShrinksRatherThanSplitAWord) {
  const std::string word = "Norrhamn";
  const float natural = Add(word, {4000, 400}).NaturalSize().x;
  // At 0.8 the word fits after shrinking. At 0.4 even 60 percent is too wide, so its first and
  // last letters end up on different lines.
  for (const auto& [share, isWhole] : {std::pair(0.8f, true), {0.4f, false}}) {
    Label& label = Add(word + " Athletic", {natural * share, 400});
    EXPECT_EQ(label.Clusters()[0].baseline == label.Clusters()[word.size() - 1].baseline, isWhole) << share;
  }
  const TextLayout split = runtime.System<Fonts>().LayOut(
      Markup::Parse(word), *runtime.System<Theme>().FindText("body"), {.size = 50, .width = 60});
  EXPECT_GT(split.lines.size(), 1u);
  EXPECT_EQ(split.glyphs.size(), word.size()) << "an address would get hyphens that don't belong to it";
}

TEST_F(LabelTest, TheFontsHaveAllSignsOfANumber) {
  constexpr std::uint32_t Missing = 0x10000000;  // marks a glyph that is drawn as a box
  const TextLayout number =
      runtime.System<Fonts>().LayOut(Markup::Parse(Culture("de-DE").Format(-1234.5, "##,0.0")),
                                     *runtime.System<Theme>().FindText("number"), {.size = 50});
  for (const TextLayout::Glyph& glyph : number.glyphs) EXPECT_FALSE(glyph.index & Missing);
}

TEST_F(LabelTest, NoTextHoldsUpAFrame) {
  // Loads the fonts beforehand, so that the first measurement below does not include it.
  Add("The fonts are loaded", {300, 100}).Clusters();
  std::string words;
  while (words.size() < 10'000) words += "goal and ";
  // One long word, many short ones and a text far longer than both, as each strains the line
  // breaking differently.
  for (const std::string& text : {std::string(10'000, 'W'), words, std::string(1'000'000, 'i')}) {
    Label& label = Add(text, {300, 100});
    // Counts processor time, so other programs on the machine disturb it little.
    const std::clock_t before = std::clock();
    EXPECT_GE(label.Clusters().size(), 9'000u);
    label.NaturalHeight(300);  // as a layout group asks
    // Far more than it takes, also unoptimised; the fault that this guards against took six seconds.
    EXPECT_LT(std::clock() - before, CLOCKS_PER_SEC / 2) << text.substr(0, 9);
  }
  std::string lines;
  while (lines.size() < 10'000) lines += "a\n";
  EXPECT_EQ(Add(lines, {300, 100}).Clusters().size(), 500u) << "each paragraph is dear";
}

TEST_F(LabelTest, KnowsItsLinksByTheirClusters) {
  Label& label = Add("I accept the <u><link=terms>Terms of use</link></u> and <link=privacy>Privacy</link>.",
                     {2000, 90});
  ASSERT_EQ(label.Links().size(), 2u);
  const Label::Link& terms = label.Links()[0];
  EXPECT_EQ(terms.id, "terms");
  EXPECT_EQ(terms.firstCluster, 13);
  EXPECT_EQ(terms.clusterCount, 12);
  EXPECT_FALSE(label.Clusters()[terms.firstCluster + 5].visible) << "the blank";
  EXPECT_EQ(label.Links()[1].id, "privacy");
}

TEST_F(LabelTest, PlacesClustersStrictlyFromTheRightWhenToldSo) {
  Label& label = Add("שלום 41", {800, 90});
  label.SetRightToLeft(true);
  const std::vector<Label::Cluster>& clusters = label.Clusters();
  ASSERT_EQ(clusters.size(), 7u);
  for (std::size_t i = 1; i < clusters.size(); ++i) {
    // Each cluster lies left of the one before, with 3 units allowed for overlap. The digits get
    // no order of their own: 4 stands right of 1, and one reads 14.
    EXPECT_LE(clusters[i].corners[3].x, clusters[i - 1].corners[0].x + 3);
  }
}

TEST_F(LabelTest, FindsPlacesBetweenCharacters) {
  Label& label = Add("noa.linden", {800, 90});
  label.SetAlign(TextAlign::Left);
  // The start, the place behind the dot and the end of the ten characters.
  for (const std::size_t offset : {0, 4, 10}) {
    const Rect caret = label.CaretRect(offset);
    EXPECT_EQ(label.TextOffsetAt({caret.x + 1, caret.Centre().y}), offset);
  }
  EXPECT_LT(label.CaretRect(4).x, label.CaretRect(10).x);
  label.SetText("");
  // Without text the caret stands at the left edge, half of 800 from the middle.
  EXPECT_FLOAT_EQ(label.CaretRect(0).x, -400);
}
