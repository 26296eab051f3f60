#pragma once

#include <string>
#include <string_view>
#include <vector>

// What a page says, without its looks: titles, paragraphs and links in their order.
struct WebPage {
  struct Part {
    enum Kind { Title, Text, Link } kind;
    std::string text;
    std::string address{};  // of a link, as the page writes it
    bool operator==(const Part&) const = default;
  };
  std::vector<Part> parts;

  // Takes whatever it gets; what is no HTML is text.
  static WebPage Read(std::string_view html);
};
