/*
 * Turns a message from a web page into one of the signals of `WebViewSignals`. `Receive` looks the
 * path up in a fixed table, checks whether the page may send it, gathers the arguments by name and
 * lets the table entry dispatch its signal. A new message needs only a new entry here and a signal
 * to raise.
 */
#include "account/webviews/WebViewSignals.h"

#include <algorithm>
#include <vector>

#include "base/Log.h"

namespace WebViews::Signals {

namespace {

using Texts = std::vector<std::string>;

struct Message {
  const char* path;
  // The order counts: `raise` gets the values by position. For "try-login", `given[0]` is the
  // login and `given[1]` the password.
  std::vector<const char*> arguments;
  bool signsIn;
  void (*raise)(const WebViewSignals& signals, const Texts& arguments);
};

const std::vector<Message>& Messages() {
  using Signals = const WebViewSignals&;
  static const std::vector<Message> messages{
      {"close-view", {}, false, [](Signals signals, const Texts&) { signals.Close.Dispatch(); }},
      {"open-url",
       {"url"},
       false,
       [](Signals signals, const Texts& given) { signals.OpenUrl.Dispatch(given[0]); }},
      {"try-login",
       {"login", "password"},
       true,
       [](Signals signals, const Texts& given) {
         signals.LoginWithCredentials.Dispatch(given[0], given[1]);
       }},
      {"try-login-with-accesstoken",
       {"accesstoken"},
       true,
       [](Signals signals, const Texts& given) { signals.LoginWithAccessToken.Dispatch(given[0]); }},
      {"track",
       {"view_name"},
       false,
       [](Signals signals, const Texts& given) { signals.Track.Dispatch(given[0]); }},
  };
  return messages;
}

}  // namespace

void WebViewSignals::Receive(const std::string& path, const Dictionary<std::string, std::string>& arguments,
                             bool maySignIn) {
  const auto message =
      std::ranges::find_if(Messages(), [&](const Message& known) { return known.path == path; });
  if (message == Messages().end()) return;
  // This comes before the arguments are read, so a refused sign-in is logged even when it lacks
  // some.
  if (message->signsIn && !maySignIn) return Log::Warning("A foreign page wants to sign the player in.");
  Texts given;
  for (const char* name : message->arguments) {
    const std::string* value = arguments.Find(name);
    // Only a missing argument stops the message; an empty value is passed on.
    if (!value) return;
    given.push_back(*value);
  }
  message->raise(*this, given);
}

}  // namespace WebViews::Signals
