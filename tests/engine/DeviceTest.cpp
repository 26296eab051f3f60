#include <gmock/gmock.h>
#ifdef WITH_SANITIZERS
#include <sanitizer/lsan_interface.h>
#endif
#include <sys/stat.h>

#include <fstream>
#include <thread>

#include "engine/device/AudioSource.h"
#include "engine/device/Credentials.h"
#include "engine/device/Desktop.h"
#include "engine/device/Files.h"
#include "engine/device/FolderCheck.h"
#include "engine/device/Machine.h"
#include "engine/device/NativeBridge.h"
#include "engine/device/Preferences.h"
#include "engine/device/WebPage.h"
#include "engine/device/WebView.h"
#include "engine/render/Label.h"
#include "engine/render/Screen.h"
#include "engine/ui/Button.h"
#include "tests/support/EngineTest.h"

using DeviceTest = EngineTest;

// Asks again until the key ring has answered, so the result is never Waiting. Tests also call it
// after a change, to wait until that has been stored.
static Credentials::Opening Opened(Credentials& credentials) {
  for (;; std::this_thread::yield()) {
    if (const auto state = credentials.Open(); state != Credentials::Opening::Waiting) return state;
  }
}

TEST(SystemLanguage, IsReadFromTheLocaleName) {
  // The country matters where it picks the script, as in zh_TW; endings such as .UTF-8 or @latin
  // don't hinder the match. "eng" must stay unknown although its first two letters are a language.
  const std::pair<const char*, SystemLanguage> cases[] = {
      {"de_AT.UTF-8", SystemLanguage::German}, {"pt_BR", SystemLanguage::Portuguese},
      {"nn", SystemLanguage::Norwegian},       {"zh_TW.UTF-8", SystemLanguage::ChineseTraditional},
      {"zh_MO", SystemLanguage::Chinese},      {"sr@latin", SystemLanguage::SerboCroatian},
      {"C.UTF-8", SystemLanguage::Unknown},    {"eng", SystemLanguage::Unknown},
  };
  for (const auto& [name, language] : cases) EXPECT_EQ(LanguageOf(name), language) << name;
}

TEST_F(DeviceTest, AFileAppearsWholeAndAlone) {
  const std::string file = data / "a/b/file";
  EXPECT_EQ(Files::Read(file), std::nullopt);
  Files::Write(file, std::string(100'000, 'x'));
  // The length is given because the text holds a zero byte, at which a plain literal would end.
  // The shorter text must replace the long one completely.
  Files::Write(file, std::string("new\0text", 8));
  EXPECT_EQ(Files::Read(file), std::string("new\0text", 8));
  // Nothing but the file itself may be left in the folder, so a helper file used for writing would
  // show up here.
  EXPECT_THAT(Files::List(data / "a/b"), testing::ElementsAre(file));
  EXPECT_THROW(Files::Read(data / "a"), std::filesystem::filesystem_error);

  const auto yesterday = std::chrono::system_clock::now() - std::chrono::hours(24);
  EXPECT_GT(Files::CreationTime(file), yesterday);
  // Setting the time of the last write back must move the reported time too: 25 hours ago lies
  // before yesterday's mark of 24 hours.
  std::filesystem::last_write_time(file,
                                   std::filesystem::file_time_type::clock::now() - std::chrono::hours(25));
  EXPECT_LT(Files::CreationTime(file), yesterday);

  EXPECT_TRUE(Files::Delete(file));
  EXPECT_FALSE(Files::Delete(file));
}

TEST_F(DeviceTest, PreferencesOutlastTheProgram) {
  auto& preferences = runtime.System<Preferences>();
  preferences.SetInt("int", -7);
  preferences.SetFloat("float", 3);
  preferences.SetString("text", "Grüße\n\"\\");
  preferences.SetString("gone", "x");
  preferences.Delete("gone");
  // The changes are stored as time passes, not at the call, so the clock moves on before a second
  // instance reads them.
  Advance(1.1);

  const Preferences later(runtime);
  EXPECT_EQ(later.GetInt("int"), -7);
  EXPECT_EQ(later.GetFloat("float"), 3);
  EXPECT_EQ(later.GetString("text"), "Grüße\n\"\\");
  EXPECT_FALSE(later.Has("gone"));
  // Asking for a number where a text is stored gives 0 and no error.
  EXPECT_EQ(later.GetInt("text"), 0);
}

TEST_F(DeviceTest, SecretsAreForTheirOwnerOnly) {
  const std::string identifier = Machine(runtime).UniqueIdentifier();
  EXPECT_EQ(identifier.size(), 32);

  struct stat facts{};
  stat((data / "credentials.json").c_str(), &facts);
  // The mask removes the bits for the kind of file, which leaves the permissions: reading and
  // writing for the owner, nothing for others.
  EXPECT_EQ(facts.st_mode & 0777, 0600);
  Credentials later(data / "credentials.json", std::nullopt);
  EXPECT_EQ(later.GetString("device.unique_identifier"), identifier);
}

// The library's key rings in files leak, on whichever thread asks them.
static KeyRing KeyRingInAFile(const std::string& installation) {
  const auto forgiven = [](auto call) {
    return [call](const auto&... arguments) {
#ifdef WITH_SANITIZERS
      // It works for the current thread and until the end of the scope, so it has to be made
      // inside each call and not once around them.
      const __lsan::ScopedDisabler leaks;
#endif
      return call(arguments...);
    };
  };
  const KeyRing ring = KeyRing::OfDesktop(installation);
  return {forgiven(ring.read), forgiven(ring.write)};
}

TEST_F(DeviceTest, SecretsMoveIntoTheKeyRing) {
  // A key ring in a file, so that no desktop is needed.
  setenv("SECRET_BACKEND", "file", 1);
  setenv("SECRET_FILE_TEST_PATH", (data / "keyring").c_str(), 1);
  setenv("SECRET_FILE_TEST_PASSWORD", "password", 1);
  const std::string file = data / "credentials.json";
  // Without a key ring the token goes into the file. Opening with one afterwards has to move it
  // there and delete the file.
  Credentials(file, std::nullopt).SetString("token", "T1");

  Credentials first(file, KeyRingInAFile(file));
  EXPECT_EQ(Opened(first), Credentials::Opening::Done);
  EXPECT_FALSE(Files::Exists(file));
  first.SetInt("number", 2);
  Opened(first);
  // The same name finds the stored entries again, while another name must not see them.
  Credentials later(file, KeyRingInAFile(file)), other(data / "other.json", KeyRingInAFile("other"));
  Opened(later);
  Opened(other);
  EXPECT_EQ(later.GetString("token"), "T1");
  EXPECT_EQ(later.GetInt("number"), 2);
  EXPECT_FALSE(other.Has("token"));
}

TEST_F(DeviceTest, ACancelledKeyRingLosesNeitherSignIn) {
  const std::string file = data / "credentials.json", earlier = R"({"token":"earlier"})";
  KeyRing::Entry entry;
  // The lambdas refer to entry, so the test can lock or unlock the ring between two openings and
  // look at what was written.
  const KeyRing ring{[&] { return entry; },
                     [&](const std::string& text) {
                       entry.text = text;
                       return true;
                     }};
  for (const auto& [chosen, token] :
       {std::pair(Credentials::SignIn::OfKeyRing, "earlier"), {Credentials::SignIn::OfFile, "newer"}}) {
    entry = {KeyRing::Entry::Locked, earlier};
    Credentials cancelled(file, ring);
    EXPECT_EQ(Opened(cancelled), Credentials::Opening::Locked);
    // With the ring locked the new token goes to the file, so the ring still holds "earlier" and
    // the file holds "newer".
    cancelled.SetString("token", "newer");

    entry.state = KeyRing::Entry::Open;
    Credentials unlocked(file, ring);
    EXPECT_EQ(Opened(unlocked), Credentials::Opening::TwoSignIns);
    // Until Keep is called neither of the two may be lost: the ring is unchanged and the file
    // still exists.
    EXPECT_EQ(entry.text, earlier);
    EXPECT_TRUE(Files::Exists(file));
    unlocked.Keep(chosen);
    Opened(unlocked);
    EXPECT_EQ(unlocked.GetString("token"), token);

    Credentials next(file, ring);
    // The choice must have settled the matter, so that the next start doesn't ask again.
    EXPECT_EQ(Opened(next), Credentials::Opening::Done);
    EXPECT_EQ(next.GetString("token"), token);
  }
}

TEST_F(DeviceTest, AKeyRingThatAsksForItsPasswordHoldsNobodyAndLosesNothing) {
  const std::string file = data / "credentials.json";
  // Both are declared before the credentials, so they outlive them: the writing lambda uses them,
  // possibly on another thread.
  std::promise<void> password;
  std::string stored;
  Credentials credentials(file, KeyRing{[] { return KeyRing::Entry{KeyRing::Entry::Open, "{}"}; },
                                        [&, typed = password.get_future().share()](const std::string& text) {
                                          typed.wait();
                                          stored = text;
                                          return true;
                                        }});
  Opened(credentials);
  credentials.SetString("token", "first");
  credentials.SetString("token", "second");
  // While the ring is still waiting, the newest value can be read from the file, so it would
  // outlast an end of the program.
  EXPECT_EQ(Credentials(file, std::nullopt).GetString("token"), "second");

  password.set_value();
  Opened(credentials);
  EXPECT_EQ(stored, R"({"token":"second"})");
  EXPECT_FALSE(Files::Exists(file));
}

TEST_F(DeviceTest, AFolderThatCantBeWrittenIsFoundWithItsReason) {
  // A folder that doesn't exist yet is no trouble. Below a plain file, though, none can be made,
  // and the system's reason is passed on.
  EXPECT_FALSE(FolderTrouble::Find(data / "new/folder"));
  Files::Write(data / "file", "");
  const auto trouble = FolderTrouble::Find(data / "file/folder");
  ASSERT_TRUE(trouble);
  EXPECT_FALSE(trouble->isFull);
  EXPECT_EQ(trouble->reason, "Not a directory");
}

TEST_F(DeviceTest, OnlyWebAndMailAddressesLeaveTheProgram) {
  std::vector<std::vector<std::string>> started;
  auto& desktop = runtime.System<Desktop>();
  desktop.launch = [&](const auto& command) { started.push_back(command); };

  const std::string good[] = {"https://kiel.example/a?b=c d&e", "HTTP://kiel.example",
                              "mailto:fan@kiel.example"};
  for (const auto& address : good) {
    desktop.OpenAddress(address);
    // Stops the test here if nothing was started, because back() on an empty list is undefined.
    ASSERT_FALSE(started.empty()) << address;
    // The address stays one argument of the command, with its blank and its & unchanged.
    EXPECT_THAT(started.back(), testing::ElementsAre("xdg-open", address));
  }
  started.clear();
  // These fail for different reasons: another scheme or none, no host, no receiver, a line break
  // inside or a blank in front. "-h" would be read as an option by the program started.
  for (const char* address :
       {"", "-h", "file:///etc/passwd", "kiel.example", "//kiel.example", "javascript:alert(1)", "https:///a",
        "https://", "http:kiel", "mailto:", "http://a\nb", " http://a"}) {
    desktop.OpenAddress(address);
    EXPECT_TRUE(started.empty()) << address;
  }
}

TEST_F(DeviceTest, ItIsToldWhenNoProgramOpensAnAddress) {
  // The path is copied into a string, because setenv may make the pointer from getenv invalid. The
  // folder with the script goes in front, so it is found before a real opener.
  const std::string path = getenv("PATH"), opener = data / "xdg-open";
  setenv("PATH", (data.string() + ":" + path).c_str(), 1);
  auto& desktop = runtime.System<Desktop>();
  desktop.launch = [&](const auto& command) { desktop.Start(command); };
  std::vector<std::string> failures;
  Lifetime lifetime;
  desktop.OpeningFailed.AddListener(lifetime,
                                    [&](const std::string& address) { failures.push_back(address); });
  // The stream is a temporary and closes at the end of the statement, so the script is complete
  // before it is started. Its exit code of 3 stands for a failure.
  std::ofstream(opener) << "#!/bin/sh\nexit 3\n";
  std::filesystem::permissions(opener, std::filesystem::perms::owner_all);
  desktop.OpenAddress("https://kiel.example");
  // The script ends in its own time, so this waits up to 300 times 10 ms, about 3 s. The frames in
  // between let the failure reach the listener.
  for (int i = 0; i < 300 && failures.empty(); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    Frame(0.001);
  }
  EXPECT_THAT(failures, testing::ElementsAre("https://kiel.example"));
  setenv("PATH", path.c_str(), 1);
}

TEST_F(DeviceTest, NoWindowOpensUnseenWhereNoDisplayAnswers) {
  setenv("DISPLAY", ":4711", 1);
  setenv("WAYLAND_DISPLAY", "none", 1);
  EXPECT_THROW(runtime.System<Screen>().Open("", 640, 480, Screen::Kind::Window), std::runtime_error);
}

TEST_F(DeviceTest, NativeMessagesReachAnObjectByItsName) {
  struct Receiver : Component {};
  auto& bridge = runtime.System<NativeBridge>();
  std::vector<std::string> received;
  Object& object = scene.Create("Push");
  bridge.Receive(*object.Add<Receiver>(), "OnRegistered",
                 [&](const std::string& text) { received.push_back(text); });

  bridge.Send("Push", "OnRegistered", "T1");
  // Sending alone delivers nothing; the receiver is called in a later frame.
  EXPECT_TRUE(received.empty());
  Frames();
  EXPECT_THAT(received, testing::ElementsAre("T1"));

  bridge.Send("Push", "OnLost", "secret");
  Frames();
  EXPECT_TRUE(TakeLog("Push.OnLost"));
  object.Destroy();
  bridge.Send("Push", "OnRegistered", "secret");
  Frames(2);
  bridge.Send("Push", "OnRegistered", "secret");
  Frames(2);
  EXPECT_TRUE(TakeLog("Push.OnRegistered"));
  // The log names the object and method that couldn't be reached, but the text of the message must
  // not appear in it.
  EXPECT_FALSE(TakeLog("secret"));
  EXPECT_THROW(bridge.Class("Camera").Call("take"), InvalidOperationError);
}

TEST_F(DeviceTest, SoundsEndByTheClockAlsoWithoutADevice) {
  auto* source = scene.Create("Sound").Add<AudioSource>();
  source->clip = std::make_shared<AudioClip>("resources/Sounds/Bing.ogg");  // 0.45 s
  EXPECT_FALSE(source->IsPlaying());
  source->Play();
  Advance(0.4);
  EXPECT_TRUE(source->IsPlaying());
  // Playing again starts from the beginning: 0.4 s later the clip of 0.45 s still sounds, although
  // 0.8 s have passed in all. Another 0.1 s ends it.
  source->Play();
  Advance(0.4);
  EXPECT_TRUE(source->IsPlaying());
  Advance(0.1);
  EXPECT_FALSE(source->IsPlaying());

  source->loop = true;
  source->Play();
  Advance(9);
  EXPECT_TRUE(source->IsPlaying());
  source->Stop();
  EXPECT_FALSE(source->IsPlaying());

  source->loop = false;
  // The file begins like a real one, so the fault shows when it is read. The source must then stop
  // and log the name of the file.
  Files::Write(data / "broken.ogg", "OggS and nothing more");
  source->clip = std::make_shared<AudioClip>(data / "broken.ogg");
  source->Play();
  Frames(2);
  EXPECT_FALSE(source->IsPlaying());
  EXPECT_TRUE(TakeLog("broken.ogg"));
}

TEST(WebPage, SaysWhatStandsOnIt) {
  using enum WebPage::Part::Kind;
  const auto page =
      WebPage::Read(R"(<!DOCTYPE html><html><head><title>no</title><style>p {a: "<b>"}</style></head>
      <body><h1>Rules &amp; more</h1><p>Play <b>fair</b>,
         &#x41;nn.<br>Or &unknown; leave<!-- <p>never</p> --></p>
      <a class=x HREF='message:open-url?url=a%26b&amp;c=d'>Go <i>on</i></a><script>if (a < b) document</SCRIPT> end)");
  // The heading gives the title, not the title element. Runs of white space become one blank, br
  // begins a new text, and style, script and comment are left out. Known entities are decoded,
  // unknown ones stay as written, and %26 in the link is kept.
  const std::vector<WebPage::Part> parts = {{Title, "Rules & more"},
                                            {Text, "Play fair, Ann."},
                                            {Text, "Or &unknown; leave"},
                                            {Link, "Go on", "message:open-url?url=a%26b&c=d"},
                                            {Text, "end"}};
  EXPECT_EQ(page.parts, parts);

  for (const char* broken :
       {"", "<", "<a", "<a href", "<a href=", "<a href='", "<!--", "&", "&#;", "\xff", "<script>", "<>"}) {
    // The result doesn't matter here; reading must come to an end without an exception, even where
    // a tag, quote or comment never closes.
    WebPage::Read(broken);
  }
}

TEST_F(DeviceTest, AWebViewShowsAPageAndPassesItsMessagesOn) {
  Object& object = scene.Create("View");
  object.transform.SetSizeDelta({1000, 800});
  auto& view = *object.Add<WebView>();
  std::vector<std::string> events;
  view.PageFinished.AddListener(view.lifetime,
                                [&](int status, const std::string&) { events.push_back(ToText(status)); });
  view.MessageReceived.AddListener(view.lifetime, [&](const WebView::Message& message) {
    events.push_back(message.path + " " + message.arguments.Get("login"));
  });

  Files::Write(data / "page.html",
               "<h1>Hello</h1><a href='message:try-login?login=a%26b&password=c'>Sign in</a>"
               "<a href='next.html'>More</a>");
  Files::Write(data / "next.html", "<p>The end</p>");
  view.Load("file://" + (data / "page.html").string());
  Frames(3);
  // Loading doesn't show the view; that takes a call of its own.
  EXPECT_FALSE(view.IsShown());
  view.Show();
  EXPECT_THAT(events, testing::ElementsAre("200"));

  const auto buttons = object.GetAllInChildren<Button>();
  ASSERT_EQ(buttons.size(), 2);
  EXPECT_EQ(buttons[0]->Get<Label>()->Text(), "Sign in");
  buttons[0]->Click();
  buttons[1]->Click();
  Frames(3);
  // The first link passes its message on with the argument still encoded and loads nothing. The
  // second is resolved against the address of the page and loads the next file, which gives the
  // second 200.
  EXPECT_THAT(events, testing::ElementsAre("200", "try-login a%26b", "200"));
  EXPECT_EQ(object.GetInChildren<Label>()->Text(), "The end");
}
