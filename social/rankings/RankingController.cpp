#include "social/rankings/RankingController.h"

namespace Rankings::Controllers {

void RankingController::FetchPage(int perPage, int pageId, const std::string& type) {
  ApiObject payload{{"per_page", perPage}};
  if (pageId != Models::RankingPage::PageNotAvailable) payload["page"] = pageId;
  if (!type.empty()) payload["type"] = type;
  Ask(Message, payload);
}

void RankingController::OnPage(const ServerEvent& event) {
  auto page = Make<Models::RankingPage>(event.o);
  if (!page->IsValid()) return;
  AvailableTypes.Clear();
  for (const std::string& type : page->Get<std::vector<std::string>>("available_types"))
    AvailableTypes.Add(type);
  CurrentPage = std::move(page);
  PageReceivedSignal.Dispatch();
}

}  // namespace Rankings::Controllers
