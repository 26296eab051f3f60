/*
 * Asks the server about the survey and keeps the answer in one model, Info, that views read and
 * listen to. PostConstruct ties the answers to Info, so RequestSummary returns nothing and its
 * result shows up there later.
 */
#pragma once

#include "core/controllers/base/ApiController.h"
#include "framework/models/EventModel.h"

namespace UserSurvey {

namespace Models {

class SurveySummaryInfo : public Qel::Models::EventModel {
 public:
  bool survey_exists() const { return Val("survey_exists", false); }
  bool user_participated() const { return Val("user_participated", false); }
  // Both the -1 for a missing value and a plain 0 count as no reward in HasCoinsAsReward.
  int reward_coins() const { return Val("reward_coins", -1); }
  bool CanParticipate() const { return survey_exists() && !user_participated(); }
  bool HasCoinsAsReward() const { return reward_coins() > 0; }

  // The reward holds only as long as the server repeats it.
  void Update(ApiObject data) override {
    // Clearing has to come before the base update, or it would wipe a reward that has just
    // arrived.
    Model::Set("reward_coins", {});
    EventModel::Update(std::move(data));
  }
};

}  // namespace Models

namespace Controllers {

class SummaryController : public Core::Controllers::Base::ApiController {
 public:
  static constexpr const char* Summary = "Survey.Summary";
  Models::SurveySummaryInfo Info;

  void RequestSummary() { Ask(Summary); }

 private:
  void PostConstruct() override { ListenForAnswer(Summary, Info); }
};

}  // namespace Controllers
}  // namespace UserSurvey
