/*
 * Describes the hosting browser to the game: start values, their loader, and questions about the
 * browser's kind and abilities. The Null classes serve where there is no browser; they finish
 * loading at once and answer every question with no.
 */
#pragma once

#include <string_view>

#include "base/signals/Signal.h"
#include "core/config/AppConfig.h"
#include "engine/inject/Injected.h"
#include "framework/models/Model.h"

// The values that a hosting browser passes to the game at its start. On a desktop there are none.
namespace Stage0::Models {

struct Stage0Info : Qel::Models::Model {
  std::string session_id() const { return Val("session_id", ""); }
  std::string browser_user_agent() const { return Val("browser_user_agent", ""); }
  std::string locale() const { return Val("locale", ""); }
  // Without a value from the host, the build's configuration decides: development builds are in
  // debug mode, others are not.
  bool debug() const { return Val("debug", AppConfig::Build().CurrentConfig->IsDevelopment); }
};

}  // namespace Stage0::Models

namespace Stage0::Services {

class IStage0Loader {
 public:
  virtual ~IStage0Loader() = default;
  Signal<> Loaded;
  Models::Stage0Info Info;
  virtual void Load() = 0;
};

class NullStage0Loader : public Service, public IStage0Loader {
  // Dispatches from within Load, so listeners have to be added to Loaded before Load is called.
  void Load() override { Loaded.Dispatch(); }
};

}  // namespace Stage0::Services

namespace Utils::Browser {

class IBrowserCompatibility {
 public:
  virtual ~IBrowserCompatibility() = default;
  virtual bool SupportsFullscreen() const = 0;
};

class IBrowserDetection {
 public:
  virtual ~IBrowserDetection() = default;
  // Chrome's user agent also names AppleWebKit, so that mark alone would not tell Safari apart.
  bool IsSafari() const { return Says(" AppleWebKit/") && !Says(" Chrome/"); }
  // A user agent with both " Chrome/" and " Edge/" counts as Edge only: IsEdge is true, which
  // makes IsChrome false, and the Chrome mark rules out Safari.
  bool IsChrome() const { return Says(" Chrome/") && !IsEdge(); }
  bool IsFirefox() const { return Says(" Firefox/"); }
  bool IsEdge() const { return Says(" Edge/"); }
  bool IsIE() const { return Says(" MSIE ") || Says(" Trident"); }

 private:
  virtual bool Says(std::string_view mark) const = 0;  // whether the user agent contains it
};

class NullBrowserChecker : public Service, public IBrowserCompatibility, public IBrowserDetection {
  bool SupportsFullscreen() const override { return false; }
  bool Says(std::string_view) const override { return false; }
};

}  // namespace Utils::Browser
