#pragma once

namespace News {

class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void EnterNews() = 0;  // all articles count as read then
};

namespace Services {

class IWebViews {
 public:
  virtual ~IWebViews() = default;
  virtual void EnterNews() = 0;
};

}  // namespace Services
}  // namespace News
