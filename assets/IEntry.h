#pragma once

namespace Assets {

// What others open here.
class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void EnterAssetsExplorer() = 0;  // for administrators; others stay where they are
};

}  // namespace Assets
