/*
 * Splits an address into its parts, joins them again and compares two addresses; it also escapes
 * and unescapes single values. Parsing checks the characters and the scheme first, then cuts off
 * fragment and query before it looks for a host. The parts are stored still escaped, with only
 * scheme and host put in lower case, and a negative port means that none was given.
 */
#include "base/text/Uri.h"

#include <algorithm>
#include <charconv>

#include "base/text/Case.h"
#include "base/text/Hex.h"
#include "base/text/ToText.h"

namespace {

bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
bool IsDigit(char c) { return c >= '0' && c <= '9'; }

// Cuts the text off at the mark, and returns what stood behind it.
std::string_view CutAt(std::string_view& text, char mark) {
  const std::size_t at = text.find(mark);
  if (at == text.npos) return {};
  const std::string_view rest = text.substr(at + 1);
  text = text.substr(0, at);
  return rest;
}

// With -1 for other schemes, a port left out there equals only another one left out.
int StandardPort(std::string_view scheme) { return scheme == "http" ? 80 : scheme == "https" ? 443 : -1; }

// "user@host:port"; a host in brackets holds colons of its own.
bool ReadAuthority(std::string_view text, Uri& uri) {
  // The last "@" ends the user, so an earlier one stays part of it.
  if (const std::size_t at = text.rfind('@'); at != text.npos) {
    uri.user = text.substr(0, at);
    text = text.substr(at + 1);
  }
  // The search starts at a closing bracket if there is one, so "[::1]:8080" is cut before 8080 and
  // not at a colon of the host.
  const std::size_t colon = text.find(':', text.find(']') == text.npos ? 0 : text.find(']'));
  uri.host = ToLowerCase(text.substr(0, colon));
  // A colon with nothing behind it counts as no port.
  if (colon == text.npos || colon + 1 == text.size()) return true;
  const char* end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data() + colon + 1, end, uri.port);
  // The number must reach the end of the text: "80a" stops early and is refused, as are negative
  // and overflowing ports.
  return error == std::errc() && stop == end && uri.port >= 0 && uri.port <= 65535;
}

}  // namespace

std::string UrlEscape(std::string_view text) {
  std::string escaped;
  for (const char c : text) {
    if (IsLetter(c) || IsDigit(c) || c == '-' || c == '_' || c == '.') {
      escaped += c;
    } else if (c == ' ') {
      escaped += '+';
    } else {
      // Works byte by byte, so "é" in UTF-8 becomes "%C3%A9".
      escaped += '%' + UpperHex({&c, 1});
    }
  }
  return escaped;
}

std::string UrlUnescape(std::string_view escaped) {
  std::string text;
  for (std::size_t i = 0; i < escaped.size(); ++i) {
    unsigned char byte = 0;
    const char* digits = escaped.data() + i + 1;
    // Both characters behind the percent sign must be hexadecimal digits. Otherwise the sign is
    // copied as it is: "5%" stays "5%".
    if (escaped[i] == '%' && i + 2 < escaped.size() &&
        std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
      text += static_cast<char>(byte);
      i += 2;
    } else {
      text += escaped[i] == '+' ? ' ' : escaped[i];
    }
  }
  return text;
}

std::optional<Uri> Uri::Parse(std::string_view text) {
  const std::size_t colon = text.find(':');
  if (colon == text.npos || colon == 0 || !IsLetter(text[0])) return {};
  // Refuses spaces and control characters. Where char is signed, the bytes of non-ASCII letters
  // are negative, and the test for 0 lets them through.
  if (std::any_of(text.begin(), text.end(), [](char c) { return (c >= 0 && c <= ' ') || c == 127; }))
    return {};
  const std::string_view scheme = text.substr(0, colon);
  if (!std::all_of(scheme.begin(), scheme.end(),
                   [](char c) { return IsLetter(c) || IsDigit(c) || c == '+' || c == '-' || c == '.'; }))
    return {};

  Uri uri;
  uri.scheme = ToLowerCase(scheme);
  std::string_view rest = text.substr(colon + 1);
  // The fragment goes first because it may hold a question mark: "a:b?c#d?e" has the query "c" and
  // the fragment "d?e".
  uri.fragment = CutAt(rest, '#');
  uri.query = CutAt(rest, '?');
  // Without the slashes there is no host, as in "mailto:x", and what remains is the path.
  if (rest.starts_with("//")) {
    rest.remove_prefix(2);
    // The authority ends before the first slash, which stays with the path; without a slash it is
    // the whole rest.
    const std::string_view authority = rest.substr(0, rest.find('/'));
    rest.remove_prefix(authority.size());
    if (!ReadAuthority(authority, uri)) return {};
  }
  uri.path = rest;
  return uri;
}

std::string Uri::ToString() const {
  std::string text = scheme + ":";
  if (!host.empty())
    text += "//" + (user.empty() ? "" : user + "@") + host + (port < 0 ? "" : ":" + ToText(port));
  text += path;
  // An empty query or fragment loses its mark, so "a:b?" is written back as "a:b".
  if (!query.empty()) text += "?" + query;
  if (!fragment.empty()) text += "#" + fragment;
  return text;
}

bool Uri::operator==(const Uri& other) const {
  auto portOf = [](const Uri& uri) { return uri.port < 0 ? StandardPort(uri.scheme) : uri.port; };
  auto pathOf = [](const Uri& uri) { return uri.path.empty() ? std::string("/") : uri.path; };
  return scheme == other.scheme && host == other.host && portOf(*this) == portOf(other) &&
         pathOf(*this) == pathOf(other) && query == other.query;
}
