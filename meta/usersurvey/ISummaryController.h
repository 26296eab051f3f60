/*
 * Lets a caller request the survey summary without knowing who fetches it.
 */
#pragma once

namespace UserSurvey::Controllers {

class ISummaryController {
 public:
  virtual ~ISummaryController() = default;
  virtual void RequestSummary() = 0;
};

}  // namespace UserSurvey::Controllers
