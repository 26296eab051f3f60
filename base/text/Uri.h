#pragma once

#include <optional>
#include <string>
#include <string_view>

// The form in which a text travels inside an address or a form: UTF-8, a blank as "+", other signs as "%2C".
std::string UrlEscape(std::string_view text);
std::string UrlUnescape(std::string_view escaped);  // a "%" without two hex digits stays as it is

// An absolute address in its parts: "https://kiel.example:8080/a/b?c=d#e", "mailto:fan@kiel.example".
struct Uri {
  std::string scheme;  // in lower case
  std::string user;    // what stands before "@"
  std::string host;    // in lower case
  int port = -1;       // -1 = the scheme's standard port
  std::string path;
  std::string query;     // without "?"
  std::string fragment;  // without "#"

  // The parts of an address, or none for a text without scheme, with a port that is no number, or with blanks and
  // control characters.
  static std::optional<Uri> Parse(std::string_view text);
  std::string ToString() const;

  // Whether both addresses name the same resource. User and fragment don't count, nor whether a standard port is
  // written out.
  bool operator==(const Uri& other) const;
};
