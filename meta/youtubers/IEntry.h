/*
 * The call by which other code enters this section, whatever implementation is bound.
 */
#pragma once

namespace Youtubers {

class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void EnterYoutubers() = 0;
};

}  // namespace Youtubers
