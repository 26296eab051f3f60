#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Color.h"

// A text without its tags, and the formatting that these gave to parts of it.
struct Markup {
  struct Span {
    enum Kind { Bold, Italic, Underline, Strike, Colored, Link } kind;
    std::size_t from, to;  // bytes of the text
    Color color{};
    std::string id{};  // of the link

    std::string Opening() const;  // the tag that starts it
    std::string Closing() const;
  };

  static Markup Plain(std::string_view text) { return {std::string(text), {}}; }
  static Markup Parse(std::string_view rich);
  Markup InCapitals() const;

  std::string text;
  std::vector<Span> spans;  // ordered by their start
};
