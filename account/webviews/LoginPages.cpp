/*
 * Decides whether a page may sign the player in, by comparing it with the addresses the game
 * already knows.
 */
#include "account/webviews/LoginPages.h"

#include <algorithm>

#include "base/text/Uri.h"
#include "core/config/AppConfig.h"

namespace WebViews {

bool LoginPages::MaySignIn(const std::string& page) const {
  const std::string bootServer = AppConfig::Build().CurrentConfig->BootServer;
  const auto& pages = Session->WebViews;
  const std::string known[] = {bootServer, Config->web_signup()->url(), requiredRegistration,
                               pages.HasProfileUrl() ? pages.profile_url() : ""};
  const auto sender = Uri::Parse(page), server = Uri::Parse(bootServer);
  // The scheme must equal the boot server's, and the host must equal a known one exactly, so a
  // subdomain of a known host doesn't pass. An empty host is refused up front because some known
  // addresses may be empty too.
  return sender && server && !sender->host.empty() && sender->scheme == server->scheme &&
         std::ranges::any_of(known, [&](const std::string& url) {
           const auto uri = Uri::Parse(url);
           return uri && uri->host == sender->host;
         });
}

}  // namespace WebViews
