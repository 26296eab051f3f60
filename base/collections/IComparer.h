#pragma once

namespace Qel::Collections {

// An order: negative when x comes first, positive when y does, 0 when it doesn't matter.
template <class T>
class IComparer {
 public:
  virtual ~IComparer() = default;
  virtual int Compare(const T& x, const T& y) const = 0;
};

}  // namespace Qel::Collections
