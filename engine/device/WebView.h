#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/Color.h"
#include "base/collections/Dictionary.h"
#include "engine/device/WebPage.h"
#include "engine/scene/Component.h"
#include "engine/ui/ControlEvent.h"

struct WebAnswer;

// Shows a web page in the rectangle of its object. There is no browser behind it: it shows what the page says, and its
// links as buttons.
//
// A page speaks to the program with links whose address begins with "message:", such as
// "message:open-url?url=https%3A%2F%2Fkiel.example".
class WebView : public Component {
 public:
  struct Message {
    std::string path;                                // "open-url"
    Dictionary<std::string, std::string> arguments;  // still escaped as in an address
    std::string page;                                // the address of the page that sent it
  };

  // Raised with the HTTP status, which is 0 without an answer, and the page's address.
  ControlEvent<int, std::string> PageFinished;
  ControlEvent<Message> MessageReceived;
  std::function<bool()> ShouldClose;  // the player pressed Escape; false keeps the page open

  void Load(std::string address);
  void Show();
  void Hide();  // also gives up a load
  bool IsShown() const;

  // Parts of the colour may exceed 1. A transparent colour shows the screen behind the page.
  void SetBackgroundColor(const Color& color);

  void Update() override;

  static void Register();  // registers the component that the page's template names

 private:
  struct Parts;
  Parts& Page();
  void OnAnswer(const std::string& wanted, const WebAnswer& answer);
  void Follow(const std::string& link);

  std::unique_ptr<Lifetime> loading;
  std::string address;
};
