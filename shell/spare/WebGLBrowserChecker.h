/*
 * Answers questions about the browser from the loader's user agent, in which Says looks for a
 * mark, with upper and lower case distinct.
 */
#pragma once

#include "shell/services/Host.h"

namespace Utils::Browser {

class WebGLBrowserChecker : public Service, public IBrowserCompatibility, public IBrowserDetection {
  bool SupportsFullscreen() const override { return IsChrome() || IsFirefox() || IsEdge(); }
  bool Says(std::string_view mark) const override {
    return Loader->Info.browser_user_agent().find(mark) != std::string::npos;
  }
  Injected<Stage0::Services::IStage0Loader> Loader{this};
};

}  // namespace Utils::Browser
