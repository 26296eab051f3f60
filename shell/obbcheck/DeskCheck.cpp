/*
 * Makes sure before the first scene loads that the game can save and that the stored sign-in can
 * be opened. CheckAndLoad repeats each check until it passes or the player decides otherwise. Ask
 * shows a dialog and waits for the answer that the click handlers from Wake leave in a shared
 * field; Show alone puts up a dialog without waiting.
 */
#include "shell/obbcheck/DeskCheck.h"

#include "base/Json.h"
#include "base/Log.h"
#include "core/models/AppSettings.h"
#include "engine/device/Credentials.h"
#include "engine/device/Files.h"
#include "engine/device/FolderCheck.h"
#include "engine/device/Machine.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "framework/ui/UIHelper.h"

namespace ObbCheck {

namespace {

constexpr double UnnoticedWait = 0.5;

// The text catalogue isn't loaded yet, and the player's language setting may be in the folder that can't be read.
ValueDictionary TextsOf(const std::string& matter) {
  Runtime& runtime = Runtime::Current();
  std::string language = std::make_shared<Core::Models::AppSettings>()->locale();
  // Any setting other than the two languages with texts here falls back to the system's: German
  // gives "de", everything else "en".
  if (language != "de" && language != "en")
    language = runtime.System<Machine>().language == SystemLanguage::German ? "de" : "en";
  Value texts =
      Json::Parse(Files::Read(runtime.options.resources / "Locales" / (language + ".json")).value());
  // Goes down one level per key, for example "de", "desk", "folder_full". The inner value is
  // copied first because it lives inside the one being overwritten.
  for (const std::string& key : {language, std::string("desk"), matter})
    texts = Value(*texts.As<ValueDictionary>().Find(key));
  return texts.As<ValueDictionary>();
}

}  // namespace

void DeskCheck::Wake() {
  for (Button* button : {First.Get(), Second.Get()})
    UIHelper::DetectClick(*button, {lifetime, [this, button] { answer = button; }});
}

Routine DeskCheck::CheckAndLoad(std::string scene) {
  Runtime& runtime = Runtime::Current();
  const std::string folder = runtime.System<Folders>().Persistent();
  // Looks again after each answer, so the player can repair the folder and go on. The second
  // button quits without loading the scene.
  while (const auto trouble = FolderTrouble::Find(folder)) {
    Log::Warning("The game can't save in " + folder + ": " + trouble->reason);
    co_await Ask(trouble->isFull ? "folder_full" : "folder_locked", folder);
    if (answer == Second.Get()) {
      runtime.Quit(1);
      co_return;
    }
  }

  using Opening = Credentials::Opening;
  Credentials& credentials = runtime.System<Credentials>();
  if (!credentials.damagedFile.empty()) co_await Ask("sign_in_damaged", credentials.damagedFile);
  const double began = runtime.clock.RealTime();
  for (Opening state; (state = credentials.Open()) != Opening::Done;) {
    if (state == Opening::Waiting) {
      // A key ring that opens within half a second causes no dialog. Once one is up, the check for
      // an active dialog keeps it from being built again every 0.01 seconds.
      if (!Dialog->ActiveSelf() && runtime.clock.RealTime() > began + UnnoticedWait) Show("key_ring_waiting");
      co_await Seconds(0.01f);
      continue;
    }
    co_await Ask(state == Opening::Locked ? "key_ring_locked" : "two_sign_ins");
    const bool isFirst = answer == First.Get();
    // The choice between two sign-ins is stored and Open is called again. For a locked key ring,
    // the first button retries and the second goes on without it.
    if (state == Opening::TwoSignIns)
      credentials.Keep(isFirst ? Credentials::SignIn::OfKeyRing : Credentials::SignIn::OfFile);
    else if (!isFirst)
      break;
  }
  // The waiting dialog comes from Show, which doesn't close it, so it may still be up here.
  Dialog->SetActive(false);
  Scene::Current().Load(scene);
}

void DeskCheck::Show(const std::string& matter, const std::string& folder) {
  const ValueDictionary texts = TextsOf(matter);
  Title->SetText(texts.Find("title")->As<std::string>());
  Text->SetText(texts.Find("text")->As<std::string>() + (folder.empty() ? "" : "\n" + folder));
  // The texts decide which buttons there are: a missing key hides its button, so a matter without
  // either gets a dialog that can't be answered.
  for (const auto& [button, key] : {std::pair(First.Get(), "first"), std::pair(Second.Get(), "second")}) {
    const Value* const text = texts.Find(key);
    button->GetObject().SetActive(text != nullptr);
    if (text) button->Get<Label>()->SetText(text->As<std::string>());
  }
  Dialog->transform.SetSizeDelta(
      {Dialog->transform.SizeDelta().x, texts.ContainsKey("first") ? 900.0f : 480.0f});
  Dialog->SetActive(true);
}

// Both strings are taken by value, since the coroutine outlives the call's temporaries while it is
// suspended.
Routine DeskCheck::Ask(std::string matter, std::string folder) {
  Show(matter, folder);
  // Drops an earlier answer, which would otherwise end the wait at once.
  answer = nullptr;
  while (!answer) co_await Seconds(0.01f);
  Dialog->SetActive(false);
}

}  // namespace ObbCheck
