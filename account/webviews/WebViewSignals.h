#pragma once

#include <string>

#include "base/collections/Dictionary.h"
#include "base/signals/Signal.h"

namespace WebViews::Signals {

// What the page on screen asks for.
struct WebViewSignals {
  Signal<> Close;
  Signal<std::string> OpenUrl;
  Signal<std::string, std::string> LoginWithCredentials;  // login and password
  Signal<std::string> LoginWithAccessToken;
  Signal<std::string> Track;  // the name of a screen

  // Raises the signal of a message; one that isn't known, or lacks an argument, raises none.
  void Receive(const std::string& path, const Dictionary<std::string, std::string>& arguments,
               bool maySignIn);
};

}  // namespace WebViews::Signals
