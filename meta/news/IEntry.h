#pragma once

namespace News {

class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void EnterNews() = 0;
};

}  // namespace News
