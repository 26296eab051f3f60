#pragma once

#include "core/controllers/base/ApiController.h"
#include "social/rankings/Models.h"

namespace Rankings::Controllers {

// Asks for pages of the current world's rankings. An answer that is no page, such as a refusal, changes nothing.
class RankingController : public Core::Controllers::Base::ApiController {
 public:
  static constexpr const char* Message = "Ranking.Page";

  Signal<> PageReceivedSignal;
  std::shared_ptr<Models::RankingPage> CurrentPage;  // none before the first
  List<std::string> AvailableTypes;

  // For `PageNotAvailable` the server chooses the page, and for an empty type the ranking.
  void FetchPage(int perPage, int pageId, const std::string& type);

 private:
  void PostConstruct() override { ListenForAnswer(Message, &RankingController::OnPage); }
  void OnPage(const ServerEvent& event);
};

}  // namespace Rankings::Controllers
