/*
 * Changes a query by parsing it into names with lists of values, editing that collection and
 * writing the text back. The six methods for parameters share this round trip and differ only in
 * the edit. Values are unescaped on the way in and escaped on the way out, while names pass
 * through untouched.
 */
#include "framework/network/UriBuilder.h"

#include <stdexcept>

namespace Qel::Network {
namespace {

// Calls the action with each part between the separators; an empty text is one empty part.
template <class Action>
void Split(std::string_view text, char separator, Action&& action) {
  // "a&&b" gives "a", "" and "b". At the last part `end` is npos, and `substr` takes all that
  // remains.
  while (true) {
    const std::size_t end = text.find(separator);
    action(text.substr(0, end));
    if (end == text.npos) return;
    text.remove_prefix(end + 1);
  }
}

template <class Edit>
UriBuilder& EditQuery(UriBuilder& builder, Edit&& edit) {
  // The parser drops everything up to the first "?". The one added here takes that role, so a
  // query such as "a=b?c" keeps its beginning.
  NameValueCollection query = UriBuilder::ParseQueryString("?" + builder.Uri.query);
  edit(query);
  builder.Uri.query = UriBuilder::ToQueryString(query);
  return builder;
}

::Uri ParseOrThrow(std::string_view address) {
  if (auto uri = ::Uri::Parse(address)) return *uri;
  throw std::invalid_argument("This is no absolute address.");
}

}  // namespace

UriBuilder::UriBuilder(std::string_view address) : Uri(ParseOrThrow(address)) {}

UriBuilder& UriBuilder::SetParam(std::string_view key, std::string value) {
  return EditQuery(*this, [&](auto& query) { query.Set(key, std::move(value)); });
}

UriBuilder& UriBuilder::AddParam(std::string_view key, std::string value) {
  return EditQuery(*this, [&](auto& query) { query.Add(key, std::move(value)); });
}

UriBuilder& UriBuilder::SetParams(const NameValueCollection& parameters) {
  return EditQuery(*this, [&](auto& query) {
    // The joined text counts as one value only until `ToQueryString` splits it: 1 and 2 under "id"
    // end as "id=1&id=2".
    for (auto& entry : parameters) query.Set(entry.name, entry.values.Join(","));
  });
}

UriBuilder& UriBuilder::SetParams(const Dictionary<std::string, std::string>& parameters) {
  return EditQuery(*this, [&](auto& query) {
    for (auto& [key, value] : parameters) query.Set(key, value);
  });
}

UriBuilder& UriBuilder::AddParams(const NameValueCollection& parameters) {
  return EditQuery(*this, [&](auto& query) {
    for (auto& entry : parameters)
      for (auto& value : entry.values) query.Add(entry.name, value);
  });
}

UriBuilder& UriBuilder::AddParams(const Dictionary<std::string, std::string>& parameters) {
  return EditQuery(*this, [&](auto& query) {
    for (auto& [key, value] : parameters) query.Add(key, value);
  });
}

NameValueCollection UriBuilder::ParseQueryString(std::string_view query) {
  if (const std::size_t intro = query.find('?'); intro != query.npos) query.remove_prefix(intro + 1);
  NameValueCollection parameters;
  Split(query, '&', [&](std::string_view entry) {
    const std::size_t assignment = entry.find('=');  // the value may hold more of them
    // An entry without "=" gets an empty value, so "flag" is written back as "flag=".
    const std::string_view value = assignment == entry.npos ? "" : entry.substr(assignment + 1);
    parameters.Add(entry.substr(0, assignment), UrlUnescape(value));
  });
  return parameters;
}

std::string UriBuilder::ToQueryString(const NameValueCollection& parameters) {
  std::string query;
  for (auto& entry : parameters) {
    // An empty query parses into one entry without a name. Skipping it makes the first added
    // parameter "a=1" and not "=&a=1".
    if (entry.name.empty()) continue;
    // Splitting comes before escaping, so "1,2" becomes two entries and no comma is left to
    // escape.
    Split(entry.values.Join(","), ',', [&](std::string_view value) {
      query += (query.empty() ? "" : "&") + entry.name + "=" + UrlEscape(value);
    });
  }
  return query;
}

}  // namespace Qel::Network
