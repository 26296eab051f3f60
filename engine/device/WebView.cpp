/*
 * Loads a page, builds its parts from templates and reacts to its links. Load sends the request,
 * OnAnswer replaces the shown elements with those of the answer, and a click on a link goes to
 * Follow, which either raises a message or calls Load again. The address of the last answer is
 * kept as the base for relative links. The page object is made on first use and stays hidden until
 * Show.
 */
#include "engine/device/WebView.h"

#include <algorithm>

#include "base/text/Uri.h"
#include "engine/net/WebRequests.h"
#include "engine/render/Label.h"
#include "engine/resources/Resources.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Field.h"
#include "engine/templates/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/ScrollView.h"

// The template "Engine/WebPage".
struct WebView::Parts : Component {
  Field<ScrollView> Scroll{this, "Scroll"};
  Field<Object> Content{this, "Content"};
  Field<Image> Background{this, "Background"};
  // These three are patterns: OnAnswer copies one for each part of a page, chosen by its kind.
  Field<Template> Title{this, "Title"};
  Field<Template> Text{this, "Text"};
  Field<Template> Link{this, "Link"};
};

void WebView::Register() { Class::Name<Parts>("WebPage"); }

namespace {

constexpr std::string_view MessageStart = "message:";

// The link must begin with MessageStart, which Follow checks. "message:open?a=1&b" gives the path
// "open" and the arguments a = "1" and b = "".
WebView::Message ReadMessage(std::string_view link, const std::string& page) {
  link.remove_prefix(MessageStart.size());
  const std::size_t question = std::min(link.find('?'), link.size());
  WebView::Message message{std::string(link.substr(0, question)), {}, page};
  for (link.remove_prefix(question); !link.empty();) {
    link.remove_prefix(1);  // "?" or "&"
    const std::string_view entry = link.substr(0, link.find('&'));
    const std::size_t equals = std::min(entry.find('='), entry.size());
    message.arguments[entry.substr(0, equals)] = entry.substr(std::min(equals + 1, entry.size()));
    link.remove_prefix(entry.size());
  }
  return message;
}

// A link as it stands on a page, made absolute.
std::string Resolve(const std::string& link, const std::string& page) {
  if (Uri::Parse(link)) return link;
  auto uri = Uri::Parse(page);
  if (!uri) return link;
  // On a page with the path "/docs/x", the link "y?z=2" gives "/docs/y" with the query "z=2". A
  // link that is only a query keeps the page's path.
  const std::size_t question = std::min(link.find('?'), link.size());
  const std::string path = link.substr(0, question);
  if (path.starts_with('/'))
    uri->path = path;
  else if (!path.empty())
    uri->path = uri->path.substr(0, uri->path.rfind('/') + 1) + path;
  // Without a question mark this is empty, so the page's own query isn't carried over.
  uri->query = link.substr(std::min(question + 1, link.size()));
  uri->fragment.clear();
  return uri->ToString();
}

}  // namespace

WebView::Parts& WebView::Page() {
  if (auto* parts = GetInChildren<Parts>(true)) return *parts;
  Object& page = Template::Copy(Resources::Current().Load<Template>("Engine/WebPage"), &GetObject());
  // Loading or colouring a page before Show must not make it appear.
  page.SetActive(false);
  return *page.Get<Parts>();
}

void WebView::Load(std::string wanted) {
  // Replacing the lifetime gives up the load before it, so a late answer can't overwrite the newer
  // page.
  loading = std::make_unique<Lifetime>();
  auto& requests = GetObject().GetScene().runtime.System<WebRequests>();
  requests.Send(WebRequest::Get(wanted), *loading,
                [this, wanted](const WebAnswer& answer) { OnAnswer(wanted, answer); });
}

void WebView::OnAnswer(const std::string& wanted, const WebAnswer& answer) {
  address = answer.url.empty() ? wanted : answer.url;
  Parts& page = Page();
  // Goes through a copy of the list, since destroying children may change the original.
  for (Object* old : std::vector(page.Content->Children())) {
    old->SetActive(false);
    old->Destroy();
  }
  for (const WebPage::Part& part : WebPage::Read(answer.body).parts) {
    const auto& source = part.kind == WebPage::Part::Title  ? page.Title
                         : part.kind == WebPage::Part::Link ? page.Link
                                                            : page.Text;
    Object& element = Template::Copy(source, page.Content.Get());
    element.GetInChildren<Label>(true)->SetText(part.text);
    // The link is copied into the listener, because the parsed page lasts only as long as this
    // loop.
    if (auto* button = element.GetInChildren<Button>(true))
      button->Clicked.AddListener(lifetime, [this, link = part.address] { Follow(link); });
  }
  page.Scroll->SetPosition({0, 1});
  // Comes last, so that listeners find the new address and elements in place, also after a failed
  // request.
  PageFinished.Raise(answer.status, address);
}

void WebView::Follow(const std::string& link) {
  if (link.starts_with(MessageStart))
    MessageReceived.Raise(ReadMessage(link, address));
  else
    Load(Resolve(link, address));
}

void WebView::Show() { Page().GetObject().SetActive(true); }

void WebView::Hide() {
  loading.reset();
  Page().GetObject().SetActive(false);
}

bool WebView::IsShown() const {
  // Doesn't call Page(), which would make the page just because Update asks.
  auto* parts = GetInChildren<Parts>(true);
  return parts && parts->GetObject().ActiveSelf();
}

void WebView::SetBackgroundColor(const Color& color) {
  const auto inRange = [](float part) { return std::clamp(part, 0.0f, 1.0f); };
  Page().Background->SetColor({inRange(color.r), inRange(color.g), inRange(color.b), inRange(color.a)});
}

void WebView::Update() {
  if (!IsShown() || !GetObject().GetScene().runtime.System<Keyboard>().WentDown(Key::Escape)) return;
  // Without a ShouldClose function, Escape closes the page.
  if (!ShouldClose || ShouldClose()) Hide();
}
