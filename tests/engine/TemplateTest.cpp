/*
 * Checks how XML files become object trees, scenes and data assets, and what is logged when they
 * are wrong. Each test writes its files into a directory of its own process, loads them through
 * Resources and inspects the copies. Elements fill the named fields of a mapping component, which
 * the tests then read like ordinary members. The types and element names used in the files have to
 * be registered before a template is loaded, which the fixture's constructor sees to.
 */
#include <unistd.h>

#include <gmock/gmock.h>

#include <fstream>

#include "engine/resources/DataAsset.h"
#include "engine/resources/Resources.h"
#include "engine/templates/Elements.h"
#include "engine/templates/Field.h"
#include "tests/support/EngineTest.h"

using testing::ElementsAre;

namespace {

enum class Mood { Calm, Wild };
// These names are what a file may write for a Mood, and an error lists them in this order.
constexpr auto NamesOf(Mood) { return NamedValues<Mood>({{"calm", Mood::Calm}, {"wild", Mood::Wild}}); }

// Lets a field ask for an interface instead of a component class. Pressable below is filled by any
// element with a component that implements it.
struct IPressable {
  virtual ~IPressable() = default;
  virtual int Presses() = 0;
};

struct Box : Component {
  void SetColor(const Color& value) { color = value; }
  void SetMood(Mood value) { mood = value; }
  Color color;
  Mood mood = Mood::Calm;
  std::vector<std::string> order;
};

// Its strength is set from a file through a pointer to the member, its target through a setter, so
// that both kinds of setting are covered.
struct Press : Component, IPressable {
  int Presses() override { return strength; }
  void SetTarget(Ref<Box> value) { target = value; }
  int strength = 1;
  Ref<Box> target;
};

// A group of fields without an object of its own, filled by a Value element. Delay falls back to
// 0.5, Counts may stay empty, but a Step without a Box is an error.
struct Step : Record {
  Field<float> Delay{this, "Delay", 0.5f};
  // Files use the name in the string. The member needs another one, as Box is already the type.
  Field<Box> Box_{this, "Box"};
  Fields<int> Counts{this, "Counts", Optional};
};

// Holds a required field in a base class, to show that files can fill inherited fields like those
// of the mapping itself.
struct BaseMapping : Component {
  Field<Object> Panel{this, "Panel"};
};

// The mapping that most files here name. Panel and OkButton are the required fields: a file that
// leaves one out still loads, but logs an error. FadeTime has a default, and the others are
// optional.
struct TestMapping : BaseMapping {
  Field<Press> OkButton{this, "OkButton"};
  Field<IPressable> Pressable{this, "Pressable", Optional};
  Field<Transform> Place{this, "Place", Optional};
  Field<Box> Hint{this, "Hint", Optional};
  Fields<Box> Slots{this, "Slots", Optional};
  Field<Template> Row{this, "Row", Optional};
  Field<TextAsset> Text{this, "Text", Optional};
  Field<float> FadeTime{this, "FadeTime", 0.3f};
  Field<Vector2> Offset{this, "Offset", Optional};
  Field<Step> Single{this, "Single", Optional};
  Fields<Step> Steps{this, "Steps", Optional};
};

void RegisterTestTypes() {
  // The registry outlives a single test while the fixture is built anew for each, so a static
  // local makes the registration happen once per process.
  [[maybe_unused]] static const bool once = [] {
    Class::Name<TestMapping>("TestMapping");
    Class::Name<Press>("Press");
    // The default holds for a Box that gives no size, which is why Pane below measures 10 × 10.
    Elements::Add<Box>("Box").Default("size", "10 10");
    // Puts both components on one object, so a PressBox takes the settings of Box as well as those
    // of Press.
    Elements::Add<Box, Press>("PressBox");
    Elements::Setting("mood", &Box::SetMood);
    Elements::Setting("color", &Box::SetColor);
    Elements::Setting("strength", &Press::strength);
    Elements::Setting("target", &Press::SetTarget);
    return true;
  }();
}

}  // namespace

class TemplateTest : public EngineTest {
 public:
  // The process id in the path keeps test programs that run at the same time out of each other's
  // files.
  TemplateTest()
      : EngineTest({.resources = std::filesystem::temp_directory_path() /
                                 ("brivantor-template-test-" + std::to_string(getpid()))}) {
    RegisterTestTypes();
    Write("theme.xml", "<Theme/>");
  }
  // Runs before the base class is destroyed, so runtime can still tell the directory.
  ~TemplateTest() override { std::filesystem::remove_all(runtime.options.resources); }

  // Files have to be there before the first look at the resources.
  void Write(const std::string& name, std::string_view text) {
    const auto file = runtime.options.resources / name;
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << text;
  }
  // Every call gives a new tree, even for the same path. Copy throws when the template could not
  // be loaded, so tests of failing files call Load themselves.
  Object& Open(const std::string& path) { return Template::Copy(Resources::Current().Load<Template>(path)); }
};

TEST_F(TemplateTest, CopyHasTheTreeItsValuesAndItsReferences) {
  Write("Texts/note.txt", "hello");
  Write("Screen.xml", R"(
    <Object name="Screen" tag="Sections" layer="5" anchor="fill" margin="48" mapping="TestMapping"
            FadeTime="0.2" Offset="3 -4" Text="Texts/note">
      <Box field="Panel Hint" name="Pane" color="#FF0000" anchor="top left" position="8 -8">
        <PressBox field="OkButton" strength="7" target="Inner" mood="wild" active="no">
          <Box name="Inner"/>
        </PressBox>
      </Box>
      <Box field="Slots" name="0"/>
      <Value field="Slots"/>
      <Box field="Slots Place" name="1"/>
    </Object>)");
  // Two copies of one template show that the references of each lead into its own tree.
  Object& first = Open("Screen");
  Object& second = Open("Screen");
  auto* const mapping = second.Get<TestMapping>();

  EXPECT_EQ(second.name, "Screen");
  EXPECT_EQ(second.tag, "Sections");
  EXPECT_EQ(second.layer, 5);
  EXPECT_EQ(second.transform.AnchorMax(), (Vector2{1, 1}));
  // A margin of 48 on both sides takes 2 × 48 = 96 from each dimension of the parent.
  EXPECT_EQ(second.transform.SizeDelta(), (Vector2{-96, -96}));
  EXPECT_EQ(mapping->FadeTime, 0.2f);
  EXPECT_EQ(mapping->Offset->y, -4);
  EXPECT_EQ(mapping->Text->text, "hello");

  Object* const pane = second.Find("Pane");
  EXPECT_EQ(mapping->Panel.Get(), pane);
  EXPECT_NE(mapping->Panel.Get(), first.Get<TestMapping>()->Panel.Get());
  EXPECT_EQ(mapping->Hint->color, Color::Parse("#FF0000"));
  EXPECT_EQ(pane->transform.Pivot(), (Vector2{0, 1}));
  EXPECT_EQ(pane->transform.Size(), (Vector2{10, 10}));

  Press& button = *mapping->OkButton;
  // The element has no name of its own and takes that of its field.
  EXPECT_EQ(button.GetObject().name, "OkButton");
  EXPECT_FALSE(button.GetObject().ActiveSelf());
  // Written with active="no", so its components have not been woken.
  EXPECT_FALSE(button.IsAwake());
  EXPECT_EQ(button.Presses(), 7);
  // The target is named in an attribute that comes before the element Inner itself, so names can
  // refer to elements further down.
  EXPECT_EQ(button.target, pane->Find("OkButton/Inner")->Get<Box>());
  EXPECT_EQ(button.Get<Box>()->mood, Mood::Wild);

  ASSERT_EQ(mapping->Slots.Count(), 3);
  EXPECT_EQ(mapping->Slots[0]->GetObject().name, "0");
  // The Value without content keeps its place as an empty entry, so the next Box is at index 2 and
  // not 1.
  EXPECT_FALSE(mapping->Slots[1]);
  // One element filled both fields, each with what its type asks for: the Box in Slots and the
  // Transform in Place.
  EXPECT_EQ(&mapping->Slots[2]->GetTransform(), mapping->Place.Get());
  EXPECT_FALSE(mapping->Pressable);
  // An empty optional field can be tested like a pointer, but using it throws.
  EXPECT_THROW(mapping->Pressable->Presses(), InvalidOperationError);
}

TEST_F(TemplateTest, RecordsHoldValuesAndReferences) {
  Write("Screen.xml", R"(
    <Object mapping="TestMapping">
      <PressBox field="Panel OkButton Pressable"/>
      <Box name="Star"/>
      <Value field="Single" Delay="2" Box="Star" Counts="1; 2; 3"/>
      <Value field="Steps" Box="Star"/>
      <Value field="Steps" Delay="1" Box="Star"><Value field="Counts" value="4"/></Value>
    </Object>)");
  Object& copy = Open("Screen");
  auto* const mapping = copy.Get<TestMapping>();
  EXPECT_EQ(mapping->Pressable->Presses(), 1);
  EXPECT_EQ(mapping->Single->Delay, 2);
  EXPECT_EQ(mapping->Single->Box_->GetObject().name, "Star");
  // A list of plain values can stand in one attribute, separated by semicolons, or in Value
  // elements as in the last step.
  EXPECT_THAT(mapping->Single->Counts.All(), ElementsAre(1, 2, 3));
  ASSERT_EQ(mapping->Steps.Count(), 2);
  EXPECT_EQ(mapping->Steps[0].Delay, 0.5f);
  EXPECT_EQ(mapping->Steps[1].Box_.Get(), copy.Find("Star")->Get<Box>());
  // The inner Value fills Counts of the record around it, although TestMapping is further up.
  EXPECT_THAT(mapping->Steps[1].Counts.All(), ElementsAre(4));
}

TEST_F(TemplateTest, InnerTemplatesAndOtherFilesTakePart) {
  Write("Parts/Footer.xml", R"(<Box name="Footer" color="#00FF00"><Box name="Line"/></Box>)");
  Write("Parts/Item.xml", R"(
    <Object name="Item" mapping="TestMapping"><PressBox field="Panel OkButton"/></Object>)");
  Write("Screen.xml", R"(
    <Object mapping="TestMapping">
      <Use path="Parts/Footer" field="Panel" position="0 9"/>
      <Use path="Parts/Item" name="Embedded"/>
      <PressBox field="OkButton"/>
      <Template field="Row"><Use path="Parts/Item" size="5 6"/></Template>
    </Object>)");
  Object& copy = Open("Screen");
  auto* const mapping = copy.Get<TestMapping>();
  // Attributes of Use apply to the root of the file it brings in.
  EXPECT_EQ(mapping->Panel->transform.AnchoredPosition(), (Vector2{0, 9}));
  EXPECT_NE(mapping->Panel->Find("Line"), nullptr);
  EXPECT_EQ(mapping->OkButton->GetObject().Parent(), &copy);
  // Item has a mapping of its own, which takes the OkButton inside it. The outer field is filled
  // by the outer button alone.
  EXPECT_NE(copy.Find("Embedded")->Get<TestMapping>()->OkButton.Get(), mapping->OkButton.Get());

  // Footer, Embedded and the button. The content of Template is kept in Row and makes no object
  // until it is copied.
  EXPECT_EQ(copy.Children().size(), 3u);
  EXPECT_EQ(mapping->Row->Size(), (Vector2{5, 6}));
  Object& row = Template::Copy(mapping->Row, &copy);
  EXPECT_EQ(row.Parent(), &copy);
  // The copy went under an active parent, so its components are awake at once.
  EXPECT_TRUE(row.Get<TestMapping>()->OkButton->IsAwake());
  EXPECT_THROW(Template::Copy(nullptr), MissingArgumentError);
}

TEST_F(TemplateTest, ErrorsNameFileLineAndFieldAndTheRestLoads) {
  struct Case {
    const char* line;   // the second of the file
    const char* error;  // after file and line
  };
  const Case cases[] = {
      {"<Bax/>", "unknown element \"Bax\""},
      {"<Box colour='red'/>", "unknown attribute \"colour\""},
      {"<Box color='red'/>", "color must be a color"},
      {"<Box mood='sad'/>", "mood must be one of calm, wild"},
      {"<Box size='3'/>", "size must be two numbers"},
      {"<Box size='3 x'/>", "size must be two numbers"},
      {"<Box field='Hnt'/>", "no mapping above has a field \"Hnt\""},
      {"<Object field='Hint'/>", "\"Hint\" takes (anonymous namespace)::Box"},
      {"<PressBox field='Hint Hint'/>", "\"Hint\" is filled already"},
      {"<Box mapping='Nothing'/>", "unknown mapping \"Nothing\""},
      {"<Object mapping='TestMapping'/>", "TestMapping needs \"Panel\""},
      {"<PressBox target='Nobody'/>", "target must name an element"},
      {"<Value field='Steps' Delay='1'/>", "\"Steps\" needs \"Box\""},
      {"<Use path='Nowhere'/>", "there is no template \"Nowhere\""},
      {"<Use path='Case0'/>", "\"Case0\" would contain itself"},
      {"<Object mapping='TestMapping' Row='Broken15'/>", "Row must be the path of an asset"},
      {"<Template field='Hint'><Box/></Template>",
       "\"Hint\" takes (anonymous namespace)::Box, not a template"},
      {"<Box>text</Box>", "text outside of an attribute"},
      {"<Use path='Plain'><Box/></Use>", "<Use> takes attributes only"},
  };
  Write("Plain.xml", "<Box/>");
  // All files are written before the first is opened, as the resources are looked through only
  // once.
  for (std::size_t i = 0; i < std::size(cases); ++i) {
    const std::string name = cases[i].line == cases[14].line ? "Case0" : "Broken" + std::to_string(i);
    Write(name + ".xml", std::string("<Object mapping='TestMapping'>\n") + cases[i].line +
                             "\n<Box field='Panel'/></Object>");
  }
  for (std::size_t i = 0; i < std::size(cases); ++i) {
    SCOPED_TRACE(cases[i].line);
    const std::string name = cases[i].line == cases[14].line ? "Case0" : "Broken" + std::to_string(i);
    Object& copy = Open(name);
    // One wrong element does not keep the rest of the file from loading.
    EXPECT_TRUE(copy.Get<TestMapping>()->Panel);
    EXPECT_TRUE(TakeLog(name + ".xml:2: " + cases[i].error));
    EXPECT_TRUE(TakeLog(name + ".xml:1: TestMapping needs \"OkButton\""));
    TakeLog("TestMapping needs");
  }
}

TEST_F(TemplateTest, HostileFilesAreErrorsAndNoMore) {
  std::string deep;
  // A reader that called itself once for every level could run out of stack at such a depth.
  for (int i = 0; i < 100'000; ++i) deep += "<Box>";
  Write("Deep.xml", deep);
  // Ends in the middle of an attribute's value.
  Write("Cut.xml", "<Object>\n<Box color='#FF");
  Write("Empty.xml", "");
  std::string closed = deep;
  for (int i = 0; i < 100'000; ++i) closed += "</Box>";
  Write("Closed.xml", closed);
  for (const char* name : {"Deep", "Cut", "Empty"}) {
    EXPECT_EQ(Resources::Current().Load<Template>(name), nullptr);
    EXPECT_TRUE(TakeLog(std::string(name) + ".xml:")) << name;
  }
  // This one is well formed, so it gives a template, but the nesting beyond the limit is reported.
  EXPECT_NE(Resources::Current().Load<Template>("Closed"), nullptr);
  EXPECT_TRUE(TakeLog("too many elements in one another"));
}

TEST_F(TemplateTest, ResourcesAreFoundByPathAndKind) {
  Write("Locales/de.json", "{}");
  Write("Box.xml", "<Box/>");
  auto& resources = Resources::Current();
  EXPECT_EQ(resources.Load<TextAsset>("Locales/de")->text, "{}");
  // Both calls give the same object, as a loaded asset is kept and shared.
  EXPECT_EQ(resources.Load<TextAsset>("Locales/de"), resources.Load<TextAsset>("Locales/de"));
  for (const char* path : {"Locales/fr", "Box", "../brivantor-template-test/Locales/de", "", "Locales//de"})
    EXPECT_EQ(resources.Load<TextAsset>(path), nullptr) << path;
  // The path alone is not enough: a json file is text and never a template.
  EXPECT_EQ(resources.Load<Template>("Locales/de"), nullptr);

  // Asynchronous answers come in a later frame, once, and not after the end of whoever asked.
  std::vector<std::string> answers;
  Lifetime ended;
  const auto note = [&](const std::shared_ptr<Template>& found) {
    answers.push_back(found ? "found" : "none");
  };
  resources.LoadAsync<Template>("Box", runtime.lifetime, note);
  resources.LoadAsync<Template>("Nowhere", runtime.lifetime, note);
  resources.LoadAsync<Template>("Box", ended, note);
  // Ended before any frame has run, so the third request must stay without an answer.
  ended.End();
  EXPECT_THAT(answers, ElementsAre());
  Frames(2);
  EXPECT_THAT(answers, testing::UnorderedElementsAre("found", "none"));

  // Only a weak pointer is kept here, which leaves the text unused, while box below holds on to
  // its template.
  const std::weak_ptr<TextAsset> text = resources.Load<TextAsset>("Locales/de");
  const auto box = resources.Load<Template>("Box");
  const auto unloading = resources.UnloadUnused();
  // The call only starts the unloading; the text goes in the next frame.
  EXPECT_FALSE(text.expired());
  Frames();
  EXPECT_TRUE(unloading.IsDone());
  EXPECT_TRUE(text.expired());
  EXPECT_EQ(resources.Load<Template>("Box"), box);
}

TEST_F(TemplateTest, SceneChangeEndsTheOldSceneBeforeTheNewOneWakes) {
  // Static, because the methods of a local class cannot reach the ordinary variables of the
  // function around it.
  static std::vector<std::string> calls;
  struct Root : Component {
    void Wake() override {
      calls.push_back(GetObject().name + " finds " +
                      (GetObject().GetScene().FindWithTag("Sections") ? "sections" : "nothing"));
    }
    void OnDestroy() override { calls.push_back(GetObject().name + " ends"); }
  };
  Class::Name<Root>("TestRoot");
  Write("Scenes/One.xml", R"(<Scene><Object name="1"><Component type="TestRoot"/></Object></Scene>)");
  Write("Scenes/Two.xml", R"(
    <Scene>
      <Object name="2"><Component type="TestRoot"/></Object>
      <Object name="Canvas" tag="Sections"/>
    </Scene>)");
  Object& kept = scene.Create("_kept");
  kept.KeepAcrossScenes();
  scene.Load("One");
  Frames(2);
  scene.SceneLifetime().OnEnd([] { calls.push_back("context ends"); });
  const SceneLoad load = scene.Load("Two");
  EXPECT_FALSE(load.IsDone());
  Frames(2);
  EXPECT_TRUE(load.IsDone());
  EXPECT_EQ(scene.Name(), "Two");
  // Object 2 finds the Canvas that comes after it in the file, so the whole scene is there before
  // anything wakes. The old objects and the scene's lifetime have ended by then.
  EXPECT_THAT(calls, ElementsAre("1 finds nothing", "1 ends", "context ends", "2 finds sections"));
  // The two objects of the new scene and the kept one.
  EXPECT_EQ(scene.Roots().size(), 3u);
  EXPECT_EQ(scene.Find("_kept"), &kept);

  const SceneLoad unknown = scene.Load("Three");
  Frames(2);
  // Done means that the attempt is over, not that it succeeded. The current scene stays.
  EXPECT_TRUE(unknown.IsDone());
  EXPECT_TRUE(TakeLog("There is no scene \"Three\""));
  EXPECT_EQ(scene.Name(), "Two");
}

TEST_F(TemplateTest, DataFilesAreSharedByAllThatNameThem) {
  // The data counterpart of a mapping: the same kinds of fields, but in an asset and not on an
  // object.
  struct Settings : DataAsset {
    Field<TextAsset> Note{this, "Note"};
    Fields<int> Counts{this, "Counts", Optional};
    Field<float> Speed{this, "Speed", 2};
  };
  RegisterData<Settings>();
  Write("note.txt", "hello");
  Write("Good.xml", R"(<Data Note="note"><Value field="Counts" value="3"/></Data>)");
  Write("Bad.xml", R"(<Data Speed="fast"/>)");
  Write("Box.xml", "<Box/>");
  auto& resources = Resources::Current();
  const auto good = resources.Load<Settings>("Good");
  EXPECT_EQ(good->Note->text, "hello");
  EXPECT_THAT(good->Counts.All(), ElementsAre(3));
  EXPECT_EQ(resources.Load<Settings>("Good"), good);
  // The unreadable speed leaves the default of 2, and the asset is still given out although Note
  // is missing.
  EXPECT_EQ(resources.Load<Settings>("Bad")->Speed, 2);
  EXPECT_TRUE(TakeLog("Bad.xml:1: Speed must be a number"));
  EXPECT_TRUE(TakeLog("Bad.xml:1: the data needs \"Note\""));
  // Both are XML files, but the root element decides what they can be loaded as.
  EXPECT_EQ(resources.Load<Settings>("Box"), nullptr);
  EXPECT_EQ(resources.Load<Template>("Good"), nullptr);
}
