/*
 * Searches the seats of a match and prepares its updates, turning nested data into models before
 * the base class gets it.
 */
#include "core/models/MatchInfo.h"

#include <algorithm>

namespace Core::Models {

bool MatchInfo::HasFreeSeat() const {
  return std::any_of(seats().begin(), seats().end(), [](const auto& seat) { return !seat->has_user(); });
}

std::shared_ptr<User> MatchInfo::FindUser(std::string_view userUid) const {
  // Goes backwards: a user with seats 0 and 2 is found at 2.
  const auto found = std::find_if(seats().rbegin(), seats().rend(), [&](const auto& seat) {
    return seat->has_user() && seat->user()->uid() == userUid;
  });
  return found == seats().rend() ? nullptr : (*found)->user();
}

void MatchInfo::Update(ApiObject data) {
  Nest<MatchConfig>(data, "config");
  NestAll<Seat>(data, "seats");
  for (const char* timer : {"activated_in_sec", "auto_cancelled_in_sec"}) {
    // The null replaces an earlier time, so that the getter falls back to -1.
    if (!data.ContainsKey(timer)) data[timer] = nullptr;
  }
  EventModel::Update(std::move(data));
}

}  // namespace Core::Models
