/*
 * Cuts cookie headers into name and value pairs, where a later pair replaces an earlier one of the
 * same name, and joins them for sending.
 */
#include "framework/network/http/CookieJar.h"

#include <string_view>

namespace Qel::Network::Http {

void CookieJar::Update(const Dictionary<std::string, std::string>& headers) {
  for (const char* spelling : {"SET-COOKIE", "set-cookie", "Set-Cookie", "Set-cookie"}) {
    std::string_view rest = headers.Get(std::string_view(spelling));
    while (!rest.empty()) {
      const auto piece = rest.substr(0, rest.find(';'));
      // The extra 1 skips the ";". The last piece has none, and `min` keeps the cut within the
      // text.
      rest.remove_prefix(std::min(rest.size(), piece.size() + 1));
      const auto equals = piece.find('=');
      if (equals != piece.npos && equals > 0) Store[piece.substr(0, equals)] = piece.substr(equals + 1);
    }
  }
}

std::string CookieJar::ToString() const {
  std::string text;
  for (const auto& [name, value] : Store) text += (text.empty() ? "" : ";") + name + "=" + value;
  return text;
}

}  // namespace Qel::Network::Http
