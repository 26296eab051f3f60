#pragma once

namespace Saga {

class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void EnterSaga() = 0;
};

namespace Controllers {

class IProgressController {
 public:
  virtual ~IProgressController() = default;
  virtual void RequestProgress() = 0;
};

}  // namespace Controllers
}  // namespace Saga
