/*
 * Shows a web page and acts on what it asks for. The mediator registers its listeners and then has
 * the embedded view load the address. When loading ends, the page is shown or `FailedSignal` leads
 * to an error message. Messages from the page go through `Signals`, and the mediator answers them
 * by going back or opening a link.
 */
#include "account/webviews/views/WebViewScreen.h"

#include "base/text/Uri.h"
#include "framework/External.h"

namespace WebViews::Views {

namespace Embedded {

constexpr int Success = 200;

void EmbeddedView::PostConstruct() {
  ui->Kringler->SetActive(false);
  page = GetInChildren<WebView>(true);
  // The web view may not close by itself; leaving goes through `Switcher`, so that the section
  // closes with it.
  page->ShouldClose = [] { return false; };
  page->PageFinished.AddListener(lifetime,
                                 [this](int status, const std::string&) { OnPageFinished(status); });
  page->MessageReceived.AddListener(lifetime, this, &EmbeddedView::OnMessageReceived);
}

void EmbeddedView::Show(const std::string& url) {
  ui->Kringler->SetActive(true);
  page->Load(url);
}

void EmbeddedView::OnPageFinished(int status) {
  ui->Kringler->SetActive(false);
  // Any status but 200 counts as a failure, so a 404 page of the server stays hidden too.
  if (status == Success) return page->Show();
  page->Hide();
  FailedSignal.Dispatch();
}

void EmbeddedView::OnMessageReceived(const WebView::Message& message) {
  logger.Log("onMessageReceived:", message.path);  // the arguments may be a password
  Dictionary<std::string, std::string> arguments;
  for (const auto& [name, value] : message.arguments) arguments[name] = UrlUnescape(value);
  // The right to sign in depends on the page that sent the message, not on the address first
  // loaded.
  Signals->Receive(message.path, arguments, LoginPages->MaySignIn(message.page));
}

}  // namespace Embedded

void WebViewView::Init() {
  Embedded = ui->EmbeddedMapping->AddView<Embedded::EmbeddedView>();
  Embedded->SetBackgroundColor(ui->BackgroundColor);
}

void WebViewMediator::Init(const Value& data) {
  const auto& payload = data.As<Models::WebViewPayload>();
  // Registered before `Show`, so that no signal from loading is missed.
  earlyListeners.Register(Signals->Close, [this] { Switcher->Back(); })
      .Register(Signals->OpenUrl, [](const std::string& url) { Qel::External::OpenUrl(url); })
      .Register(View->Embedded->FailedSignal, this, &WebViewMediator::OnFailure);
  View->SetTitle(payload.Title);
  View->Embedded->Show(payload.Url);
}

void WebViewMediator::OnFailure() {
  Notifier->ShowError("download.failure", {}, {}, {lifetime, [this] { Switcher->Back(); }});
}

}  // namespace WebViews::Views
