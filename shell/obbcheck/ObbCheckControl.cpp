/*
 * Tests at the start whether the game's resources can be loaded, and leads the player to storage
 * access if they can't. Wake hides the dialog and fills it in the device's language; Check then
 * either hands the next scene to DeskCheck or shows the dialog. A press on the grant button locks
 * the dialog until Check or CheckLater opens it again. The flag hasAskedForPermission decides
 * between the system's question and the settings page.
 */
#include "shell/obbcheck/ObbCheckControl.h"

#include "base/Log.h"
#include "engine/device/Machine.h"
#include "engine/device/NativeBridge.h"
#include "engine/render/Device.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/runtime/Routine.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Template.h"
#include "framework/i18n/Mapping.h"
#include "framework/ui/UIHelper.h"
#include "shell/obbcheck/DeskCheck.h"
#include "shell/obbcheck/ObbCheckTranslations.h"

namespace ObbCheck {

namespace {

constexpr const char* NextScene = "Main";
constexpr const char* ObbTestPrefab = "ObbCheck/Testling";
constexpr const char* Permission = "android.permission.READ_EXTERNAL_STORAGE";
constexpr int InATaskOfItsOwn = 0x10000000;

using NativePointer = std::shared_ptr<NativeObject>;

NativePointer CurrentActivity() {
  return Runtime::Current()
      .System<NativeBridge>()
      .Class("android.app.Activity")
      .Call<NativePointer>("current");
}

void Note(const std::string& line) { Log::Info("[OBB] " + line); }

}  // namespace

void ObbCheckControl::Wake() {
  Dialog->GetObject().SetActive(false);
  const auto& machine = Runtime::Current().System<Machine>();
  // May be null, in which case the log line below says "none" instead of a graphics name.
  const Device* const graphics = Runtime::Current().System<Screen>().GetDevice();
  Log::Info("Device: " + machine.model + "\nOperating system: " + machine.operatingSystem +
            "\nProcessor: " + machine.processor +
            "\nGraphics: " + (graphics ? graphics->Name() + ", OpenGL ES 3 on a thread of its own" : "none") +
            "\nSystem language: " + Qel::I18n::Mapping::FromEngine(machine.language).CultureValue);
  UIHelper::DetectClick(*PermissionButton, {this, &ObbCheckControl::OnGrantAccess});
  const auto restart = [] {
    Note("User has chosen to restart, quiting now");
    Runtime::Current().Quit();
  };
  UIHelper::DetectClick(*RestartButton, {lifetime, restart});

  const Translation& text = TranslationFor(machine.language);
  TitleText->SetText(text.Title);
  Info1Text->SetText(text.Info1);
  Info2Text->SetText(text.Info2);
  BtnLeaveText->SetText(text.BtnLeave);
  BtnGrantAccessText->SetText(text.BtnGrantAccess);
}

void ObbCheckControl::Check() {
  Note("Performing OBB check");
  // One small prefab stands for all resources: if it can be found, they count as readable.
  if (Resources::Current().Has<Template>(ObbTestPrefab)) {
    Note("Check success, continue to next scene");
    // The result of GetInChildren is used unchecked, so a DeskCheck has to sit on this object or
    // below it.
    Run(GetInChildren<DeskCheck>()->CheckAndLoad(NextScene));
  } else {
    Note("Check failed. Expansion file couldn't be loaded. Starting workaround.");
    ShowDialog();
  }
}

void ObbCheckControl::ShowDialog() {
  Dialog->GetObject().SetActive(true);
  Dialog->SetInteractable(true);
}

bool ObbCheckControl::HasPermission() const {
  return CurrentActivity()->Call<bool>("checkSelfPermission", {std::string(Permission)});
}

void ObbCheckControl::OnGrantAccess() {
  // Blocks further presses while an attempt is running. Each path that ends without access or
  // resources goes through ShowDialog, which makes the dialog usable again.
  Dialog->SetInteractable(false);
  if (HasPermission()) {
    Note("Permission granted");
    return Check();
  }
  // The first press without permission brings the system's question, and later ones open the
  // settings. The flag is never reset, so this object asks the system only once.
  if (hasAskedForPermission) {
    OpenSettings();
  } else {
    Note("Requesting permission");
    hasAskedForPermission = true;
    CurrentActivity()->Call("requestPermissions", {std::string(Permission)});
  }
  Run(CheckLater());
}

Routine ObbCheckControl::CheckLater() {
  Note("Waiting for late permission check");
  // Neither the question nor the settings page reports back here, so the permission is simply read
  // again after a second. If the player takes longer, the dialog returns with Info2 highlighted,
  // and his next press reads the permission before anything else.
  co_await Seconds(1);
  Note("Wait over, now check again for permission");
  if (HasPermission()) {
    Note("Permission now granted");
    Check();
  } else {
    Note("Permission still not granted");
    Info2Text->SetColor(HighlightColor);
    ShowDialog();
  }
}

void ObbCheckControl::OpenSettings() {
  Note("Opening settings");
  Guarded([] {
    auto& bridge = Runtime::Current().System<NativeBridge>();
    const auto activity = CurrentActivity();
    const auto package = activity->Call<std::string>("getPackageName");
    // The settings page learns which app to show from this URI: the scheme is "package", the body
    // is the game's own package name, and there is no fragment.
    const auto address =
        bridge.Class("android.net.Uri")
            .Call<NativePointer>("fromParts", {std::string("package"), package, std::monostate()});
    const auto intent =
        bridge.Class("android.content.Intent")
            .Call<NativePointer>("new",
                                 {std::string("android.settings.APPLICATION_DETAILS_SETTINGS"), address});
    intent->Call("addCategory", {std::string("android.intent.category.DEFAULT")});
    intent->Call("setFlags", {InATaskOfItsOwn});
    activity->Call("startActivity", {intent});
  });
}

}  // namespace ObbCheck
