/*
 * Offers card reading to the rest of the program through the bound ICodeScanner. Opening it calls
 * the bridge operation "OcrStart", which Perform has set up to create a ScannerSheet. The sheet
 * reports back by sending messages to the scene object "CodeScanner", where AndroidCodeScanner
 * turns them into its signals. One set of codes already read is made in Perform and shared by the
 * sheets, so it outlives each of them. The Qr half binds a service whose launch does nothing.
 */
#include "shop/codes/Scanners.h"

#include <set>

#include "base/Json.h"
#include "engine/device/NativeBridge.h"
#include "engine/inject/Context.h"
#include "engine/mediation/Mapped.h"
#include "engine/net/WebRequests.h"
#include "engine/render/Label.h"
#include "engine/runtime/Runtime.h"
#include "engine/templates/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/RawImage.h"
#include "framework/ui/EngineFactory.h"
#include "framework/ui/UIHelper.h"

namespace Ocr {

namespace {

// The sheet addresses its messages by ObjectName, so the scene object that carries
// AndroidCodeScanner has to be created under the same name.
constexpr const char *BridgeClass = "velora.ocr.Bridge", *ObjectName = "CodeScanner";

NativeBridge& Bridge() { return Runtime::Current().System<NativeBridge>(); }

class AndroidCodeScanner : public Component, public Services::ICodeScanner {
  void Wake() override {
    Bridge().Receive(*this, "OnPrediction", [this](const std::string& text) {
      if (!text.empty()) PredictionSignal.Dispatch(text);
    });
    Bridge().Receive(*this, "OnConfirmation", [this](const std::string& text) {
      // The message holds two codes parted by a single semicolon: "AB12;AB13" raises the signal
      // with "AB12" and "AB13". Text with no semicolon, or with more than one, is dropped. Either
      // half may be empty.
      if (std::ranges::count(text, ';') == 1)
        ConfirmationSignal.Dispatch(text.substr(0, text.find(';')), text.substr(text.find(';') + 1));
    });
    Bridge().Receive(*this, "OnCancel", [this](const std::string&) { CancelSignal.Dispatch(); });
    Bridge().Receive(*this, "OnClose", [this](const std::string&) { CloseSignal.Dispatch(); });
  }
  bool IsAvailable() const override { return true; }
  void Open(const std::string& apiEndpoint, const std::string& apiToken) override {
    // The order counts, since "OcrStart" takes the endpoint from position 0 and the token from
    // position 1.
    Bridge().Class(BridgeClass).Call("OcrStart", {apiEndpoint, apiToken});
  }
};

struct ScannerSheetMapping : Qel::Mediation::ViewMapping {
  Field<Object> Cards{this, "Cards"}, Failed{this, "Failed"};
  Field<Template> CardPrefab{this, "CardPrefab"};
  Field<InputField> Code{this, "Code"};
  Field<Button> Confirm{this, "Confirm"}, Cancel{this, "Cancel"}, Close{this, "Close"};
};

// Takes the place of the phone's camera: the service hands it the day's printed cards, and a click reads one.
class ScannerSheet : public Qel::Mediation::Mapped<ScannerSheetMapping> {
 public:
  using Codes = std::set<std::string>;

  // What was read since the player's sign-in has no picture any more.
  void Open(const std::string& endpoint, const std::string& token, const std::shared_ptr<Codes>& known) {
    // Has to be set before the request goes out, because LayOut looks codes up in it.
    read = known;
    ui->Failed->SetActive(false);
    UIHelper::DetectClick(*ui->Cancel, {lifetime, [this] { End("OnCancel"); }});
    UIHelper::DetectClick(*ui->Close, {lifetime, [this] { End("OnClose"); }});
    UIHelper::DetectClick(*ui->Confirm, {lifetime, [this] {
                                           std::string code = ui->Code->Text();
                                           std::erase(code, ';');  // it parts the message's two codes
                                           // Remembers the code as the player confirmed it, edits
                                           // included. This comes before End, which destroys the
                                           // sheet.
                                           read->insert(code);
                                           End("OnConfirmation", predicted + ";" + code);
                                         }});
    // Goes through the button, so that submitting the field and clicking share one handler.
    UIHelper::DetectInputSubmit(*ui->Code, {lifetime, [this] { ui->Confirm->Click(); }});
    const auto allow = [this](const std::string& code) { ui->Confirm->SetInteractable(!code.empty()); };
    ui->Code->Changed.AddListener(lifetime, allow);
    // The listener hears of later changes, so the button's first state is set by hand.
    allow(ui->Code->Text());
    WebRequest request = WebRequest::Get(endpoint);
    request.headers["Authorization"] = token;
    Runtime::Current()
        .System<WebRequests>()
        .Send(std::move(request), lifetime)
        .Then(lifetime, [this](const WebAnswer& answer) { LayOut(answer); })
        .Then(lifetime, [] {}, [this](const std::exception&) { ui->Failed->SetActive(true); });
  }

 private:
  void LayOut(const WebAnswer& answer) {
    if (answer.outcome != WebAnswer::Outcome::Done) throw std::runtime_error(answer.error);
    const Value codes = Json::Parse(answer.body);
    for (const Value& code : codes.As<ValueList>()) {
      Object& card = Template::Copy(ui->CardPrefab, &*ui->Cards);
      card.GetInChildren<Label>()->SetText(code.As<std::string>());
      // A card whose code is in the set loses its picture, but keeps its label and can still be
      // clicked.
      card.GetInChildren<RawImage>()->SetEnabled(!read->contains(code.As<std::string>()));
      UIHelper::DetectClick(*card.Get<Button>(),
                            {lifetime, [this, text = code.As<std::string>()] {
                               // The reading is kept apart from the field, which the player may
                               // edit: a card "AB12" corrected to "AB13" is confirmed as
                               // "AB12;AB13".
                               ui->Code->SetText(predicted = text);
                               Runtime::Current().System<KeyboardFocus>().Lead(ui->Confirm->GetObject());
                               Bridge().Send(ObjectName, "OnPrediction", text);
                             }});
    }
  }
  void End(const char* message, std::string text = {}) {
    Bridge().Send(ObjectName, message, std::move(text));
    GetObject().Destroy();
  }

  std::string predicted;
  std::shared_ptr<Codes> read;
};

}  // namespace

void Bindings::Perform(::Context& context) {
  // The operation's closure keeps the set alive between sheets. Running Perform again starts with
  // an empty one.
  const auto read = std::make_shared<ScannerSheet::Codes>();
  Bridge().Class(BridgeClass).operations["OcrStart"] = [read](const NativeArguments& arguments) {
    Qel::UI::EngineFactory::Create<ScannerSheet>("Codes/ScannerSheet")
        .Open(std::get<std::string>(arguments.at(0)), std::get<std::string>(arguments.at(1)), read);
    return NativeValue();
  };
  context.injector.Bind<Services::ICodeScanner>().To(
      *Scene::Current().Create(ObjectName).Add<AndroidCodeScanner>());
}

void Bindings::NameTypes() { Class::Name<ScannerSheetMapping>("ScannerSheetMapping"); }

}  // namespace Ocr

void Qr::Bindings::Perform(::Context& context) {
  // Lets code that asks for IScannerService get an object. Launch is empty, so it raises neither
  // of the service's signals.
  struct NullScannerService : Services::IScannerService {
    void Launch() override {}
  };
  context.injector.Bind<Services::IScannerService>().To(std::make_shared<NullScannerService>());
}
