#pragma once

#include <string>

#include "base/collections/Dictionary.h"

namespace Qel::Network::Http {

// The cookies of one client. Nothing in it expires, and a cookie's attributes are kept like cookies.
class CookieJar {
 public:
  void Update(const Dictionary<std::string, std::string>& headers);  // of an answer
  bool IsEmpty() const { return Store.IsEmpty(); }
  void Clear() { Store.Clear(); }
  List<std::string> Names() const { return Store.Keys(); }
  std::string ToString() const;  // the value of a request's "Cookie" header

 private:
  Dictionary<std::string, std::string> Store;
};

}  // namespace Qel::Network::Http
