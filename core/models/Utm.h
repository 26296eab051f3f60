#pragma once

#include <string>

namespace Core::Models {

// The campaign that an opened link belongs to.
struct Utm {
  std::string Campaign, Source, Medium, Term, Content;

  bool HasAny() const { return !(Campaign + Source + Medium + Term + Content).empty(); }
  std::string ToString() const {
    return "<UrlCampaignExtractor: campaign=" + Campaign + " source=" + Source + " medium=" + Medium +
           " term=" + Term + " content=" + Content + ">";
  }
  bool operator==(const Utm&) const = default;
};

}  // namespace Core::Models
