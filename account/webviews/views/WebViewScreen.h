#pragma once

#include <string>

#include "account/webviews/LoginPages.h"
#include "account/webviews/WebViewSignals.h"
#include "engine/device/WebView.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/logging/Logger.h"
#include "framework/notifications/Notifier.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"

// The screen that shows a web page. It has no button of its own for leaving: each page offers one.
namespace WebViews {

namespace Models {

// The data of the section "WebView".
struct WebViewPayload {
  std::string Title, Url;
};

}  // namespace Models

namespace Views {

namespace Embedded {

struct EmbeddedMapping : Qel::Mediation::ViewMapping {
  Field<Object> Kringler{this, "Kringler"};  // while the page loads
};

// The page itself, in the web view below it.
class EmbeddedView : public Qel::Mediation::Mapped<EmbeddedMapping> {
 public:
  Signal<> FailedSignal;  // the page can't be shown
  void Show(const std::string& url);
  void Clear() { page->Hide(); }
  void SetBackgroundColor(const Color& color) { page->SetBackgroundColor(color); }

 private:
  void PostConstruct() override;
  void OnPageFinished(int status);
  void OnMessageReceived(const WebView::Message& message);

  Injected<WebViews::Signals::WebViewSignals> Signals{this};
  Injected<WebViews::LoginPages> LoginPages{this};
  Ref<WebView> page;
  const Qel::Logging::Logger logger{"EmbeddedView"};
};

}  // namespace Embedded

struct WebViewMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Label> Title{this, "Title"};
  Field<Color> BackgroundColor{this, "BackgroundColor", Color::Clear};
  Field<Embedded::EmbeddedMapping> EmbeddedMapping{this, "EmbeddedMapping"};
};

class WebViewView
    : public Qel::Sections::ViewBased::DialogSectionView<WebViewMapping,
                                                         Transition{.fades = true, .in = 0.2f, .out = 0.1f}> {
 public:
  Ref<Embedded::EmbeddedView> Embedded;
  void Init() override;
  void SetTitle(const std::string& title) { ui->Title->SetText(title); }
};

class WebViewMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value& data) override;
  void Deactivate() override { View->Embedded->Clear(); }
  void OnFailure();

  Injected<WebViewView> View{this};
  Injected<WebViews::Signals::WebViewSignals> Signals{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

}  // namespace Views
}  // namespace WebViews
