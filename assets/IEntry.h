#pragma once

namespace Assets {

// The screen of this module that others may open.
class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void EnterAssetsExplorer() = 0;  // for administrators; others stay where they are
};

}  // namespace Assets
