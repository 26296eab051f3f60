#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/collections/Dictionary.h"
#include "base/signals/Callback.h"

class Runtime;

// What lies outside the program's window: the browser, other programs, the address that the program was opened with.
class Desktop {
 public:
  explicit Desktop(Runtime& runtime);

  // Opens a page or a letter in the program that the player uses for it. Addresses come from servers, pages and texts,
  // so only absolute http, https and mailto addresses pass; any other is logged and ignored. Where there is no such
  // program, `fallback` is called, or else `OpeningFailed` tells it.
  void OpenAddress(const std::string& address, const Callback<>& fallback = {});
  static bool MayOpen(const std::string& address);

  // The address that the program was opened with, or that of the last link which has reached it since; empty without
  // one.
  const std::string& OpenedAddress() const { return openedAddress; }
  void SetOpenedAddress(std::string address) { openedAddress = std::move(address); }

  // The player has followed a link into the running program: the address, empty when there was none, and how surely the
  // link is meant for him.
  Signal<std::string, std::string> LinkReceived;

  // Offers a file and a text, either may be empty, to others: writes a record of it, and starts the program
  // that the setting "share" names with both. Without one, the file opens in what the player uses for its kind.
  void Share(const std::string& file, const std::string& text);

  void Vibrate() {}  // a computer has nothing that could

  // Starts a program with its arguments, never through a shell. A test puts its own in place.
  using Launcher = std::function<void(const std::vector<std::string>& command)>;
  Launcher launch;
  void Start(const std::vector<std::string>& command);  // called by `launch`, except when headless
  Signal<std::string> OpeningFailed;                    // there is no program for this address or file

 private:
  struct Started {
    std::string program, opened;
    int process;
    double time;
  };
  void Reap();
  void TellFailure(const std::string& opened);

  Runtime& runtime;
  std::vector<Started> running;
  Dictionary<std::string, Callback<>> fallbacks;  // by address
  std::string openedAddress;
};
