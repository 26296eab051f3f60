/*
 * Pure interfaces for entering the saga and for opening the popup for codes, independent of who
 * implements them.
 */
#pragma once

namespace Saga {

class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void EnterSaga() = 0;
};

namespace Services {

class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual void ShowEnterCodesPopup() = 0;
};

}  // namespace Services
}  // namespace Saga
