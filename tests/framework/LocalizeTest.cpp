/*
 * Builds labels from template XML and checks that they show the text of the current locale, and
 * that Hebrew text is turned to run from right to left. Both tests share one translator, which the
 * test context binds, and Texts hands it a tiny set of strings for each locale. A test adds
 * labels, runs a frame so that their components can work, then reads back text, direction and
 * alignment.
 */
#include <fstream>

#include "engine/inject/Context.h"
#include "engine/render/Label.h"
#include "engine/templates/Template.h"
#include "engine/templates/TemplateReader.h"
#include "engine/ui/InputField.h"
#include "framework/RegisterTypes.h"
#include "framework/i18n/Babel.h"
#include "framework/i18n/backends/StaticBackend.h"
#include "framework/spare/RtlConverters.h"
#include "tests/support/EngineTest.h"

using namespace Qel::I18n;

namespace {

struct Texts : Backends::StaticBackend {
  // Loads one locale at a time: "he" gets the Hebrew strings, and whatever else is asked for gets
  // the English ones.
  void ChangeLocale(const Locale& locale) override {
    SetDataFromJsonText(locale.QelValue == "he" ? R"({"he": {"play": "שחק 12", "level": "x"}})"
                                                : R"({"en": {"play": "Play 12", "level": "Pro"}})");
  }
};

const auto babel = std::make_shared<Babel>();

struct TestContext : Context {
  void MapBindings() override { injector.Bind<IBabel>().To(babel); }
};

class LocalizeTest : public EngineTest {
 protected:
  LocalizeTest() {
    RegisterFrameworkTypes();
    // The translator outlives each test and both tests end in "he", so the locale has to be put
    // back here.
    babel->SetLocaleFromQel("en");
    babel->SetBackend(std::make_shared<Texts>());
    scene.Create("Root").Add<ContextRoot<TestContext>>();
  }
  // A label as a template file describes it.
  Label& Add(const std::string& xml) {
    // The stream is a temporary, so the file is flushed and closed at the end of this statement,
    // before XmlFile opens it.
    std::ofstream(data / "label.xml") << xml;
    const XmlFile file = XmlFile::Open(data / "label.xml");
    return *Template::Copy(TemplateReader::Read(file, "label")).Get<Label>();
  }
};

}  // namespace

TEST_F(LocalizeTest, LabelsFollowTheLocaleWhenTheyAreEnabled) {
  Label& play = Add(R"(<Label text="@play"/>)");
  Label& level = Add(R"(<Label text="@level" format="{0} level: {0}"/>)");
  // This label has no text of its own, so RichTextLocalize takes the object's name, "play", as the
  // key.
  Label& named = Add(R"(<Label name="play"><Component type="RichTextLocalize"/></Label>)");
  const auto* field = Add(R"(<Label><Input hint="@play"/></Label>)").GetInChildren<InputField>();
  Frames();
  EXPECT_EQ(play.Text(), "Play 12");
  EXPECT_EQ(level.Text(), "Pro level: Pro");
  EXPECT_EQ(named.Text(), "Play 12");
  EXPECT_EQ(field->GetInChildren<Label>()->Text(), "Play 12");

  // A text set by code survives being disabled and enabled while the locale stays the same. After
  // a change of locale it even stays until the label is next enabled; then the translation of
  // "@play" replaces it.
  play.SetText("changed by the screen");
  play.GetObject().SetActive(false);
  play.GetObject().SetActive(true);
  EXPECT_EQ(play.Text(), "changed by the screen");
  babel->SetLocaleFromQel("he");
  Frames();
  EXPECT_EQ(play.Text(), "changed by the screen");
  play.GetObject().SetActive(false);
  play.GetObject().SetActive(true);
  EXPECT_EQ(play.Text(), "שחק 12");
}

TEST_F(LocalizeTest, HebrewRunsFromRightToLeft) {
  constexpr auto Converted = R"(<Label size="500 100" align="left" text="@play">
      <Component type="RtlTextConverter"/></Label>)";
  Label& english = Add(Converted);
  Frames();
  EXPECT_EQ(english.Text(), "Play 12");
  EXPECT_FALSE(english.IsRightToLeft());

  babel->SetLocaleFromQel("he");
  Label& hebrew = Add(Converted);
  Frames();
  // Only the run of digits is reversed in the stored text, so 12 becomes 21 while the Hebrew
  // letters keep their order. The alignment is mirrored as well, from left to right.
  EXPECT_EQ(hebrew.Text(), "שחק 21");
  EXPECT_TRUE(hebrew.IsRightToLeft());
  EXPECT_EQ(hebrew.Align(), TextAlign::Right);

  // With AutoDetectHebrew the text decides, not the locale: the locale is still "he" when "Play
  // 12" is set below, yet that text keeps its digits and goes back to the left.
  Label& mixed = Add(R"(<Label size="500 100" align="left" text="שחק 12">
      <Component type="RtlTextConverter" AutoDetectHebrew="yes"/></Label>)");
  Frames();
  EXPECT_EQ(mixed.Text(), "שחק 21");
  mixed.SetText("Play 12");
  Frames();
  EXPECT_EQ(mixed.Text(), "Play 12");
  EXPECT_FALSE(mixed.IsRightToLeft());
  EXPECT_EQ(mixed.Align(), TextAlign::Left);
}
