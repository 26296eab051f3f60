#pragma once

#include <string>
#include <string_view>

#include "base/collections/Dictionary.h"
#include "base/collections/NameValueCollection.h"
#include "base/text/Uri.h"

namespace Qel::Network {

// Edits the query of an address by name and value:
//
//   UriBuilder(url).AddParam("locale", "de").SetParam("page", "2").ToString()
//
// A name can have several values. In a query they stand as several entries of that name, and so does a single value
// with commas. Names are written as they are, values escaped.
class UriBuilder {
 public:
  explicit UriBuilder(std::string_view address);  // throws when it is no absolute address
  explicit UriBuilder(::Uri uri) : Uri(std::move(uri)) {}

  ::Uri Uri;  // what is built: scheme, host, port, path, query, fragment
  std::string ToString() const { return Uri.ToString(); }

  UriBuilder& SetParam(std::string_view key, std::string value);  // in place of the key's earlier values
  UriBuilder& AddParam(std::string_view key, std::string value);  // beside them
  UriBuilder& SetParams(const NameValueCollection& parameters);
  UriBuilder& SetParams(const Dictionary<std::string, std::string>& parameters);
  UriBuilder& AddParams(const NameValueCollection& parameters);
  UriBuilder& AddParams(const Dictionary<std::string, std::string>& parameters);

  static NameValueCollection ParseQueryString(std::string_view query);  // or a whole address with a "?"
  static std::string ToQueryString(const NameValueCollection& parameters);
};

}  // namespace Qel::Network
