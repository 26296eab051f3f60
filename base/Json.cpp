#include "base/Json.h"

#include <simdjson.h>

#include <array>
#include <bit>
#include <charconv>
#include <cmath>

#include "base/text/Secrets.h"

namespace Json {
namespace {

namespace dom = simdjson::dom;

class Reader {
 public:
  Value Read(const dom::element& element) {
    switch (element.type()) {
      case dom::element_type::OBJECT:
        return ReadObject(element.get_object().value_unsafe());
      case dom::element_type::ARRAY:
        return ReadArray(element.get_array().value_unsafe());
      case dom::element_type::STRING:
        return ReadText(element.get_string().value_unsafe());
      case dom::element_type::INT64:
        return ReadInteger(element.get_int64().value_unsafe());
      case dom::element_type::UINT64:
        return static_cast<double>(element.get_uint64().value_unsafe());
      case dom::element_type::DOUBLE:
        return element.get_double().value_unsafe();
      case dom::element_type::BOOL:
        return element.get_bool().value_unsafe();
      default:
        return nullptr;
    }
  }

 private:
  Value ReadObject(const dom::object& object) {
    ValueDictionary dictionary;
    dictionary.Reserve(static_cast<int>(object.size()));
    for (auto [key, element] : object) dictionary[key] = Read(element);
    return dictionary;
  }

  Value ReadArray(const dom::array& array) {
    ValueList list;
    list.reserve(array.size());
    for (dom::element element : array) list.push_back(Read(element));
    return list;
  }

  // Most texts of a long document are words that come again and again: they share their memory.
  Value ReadText(std::string_view text) {
    Value& latest = texts[TextKey(text).Hash() % texts.size()];
    auto* known = latest.If<std::string>();
    if (!known || *known != text) latest = text;
    return latest;
  }

  static Value ReadInteger(std::int64_t number) {
    const auto narrow = static_cast<std::int32_t>(number);
    return narrow == number ? Value(narrow) : Value(static_cast<double>(number));
  }

  std::array<Value, 128> texts;
};

class Writer {
 public:
  explicit Writer(bool hideSecrets) : hideSecrets(hideSecrets) {}
  std::string text;

  void Write(const Value& value) {
    if (value.IsNull()) {
      text += "null";
    } else if (value.Kind() == ValueKind::Object) {
      Write(value.ToString());
    } else {
      value.VisitData([this](const auto& data) { Write(data); });
    }
  }

 private:
  void Write(bool flag) { text += flag ? "true" : "false"; }

  template <class Number>
    requires std::is_arithmetic_v<Number>
  void Write(Number number) {
    char digits[32];
    const char* end = std::to_chars(digits, digits + sizeof digits, number).ptr;
    const std::string_view written(digits, static_cast<std::size_t>(end - digits));
    if constexpr (std::is_floating_point_v<Number>) {
      if (!std::isfinite(number)) {
        text += "null";
        return;
      }
      text += written;
      if (written.find_first_of(".e") == written.npos) text += ".0";  // else it would come back as an int
    } else {
      text += written;
    }
  }

  void Write(const std::string& plain) {
    static constexpr char hex[] = "0123456789abcdef";
    text += '"';
    std::size_t from = 0;
    for (std::size_t i = 0; i < plain.size(); ++i) {
      const auto c = static_cast<unsigned char>(plain[i]);
      if (c >= 0x20 && c != '"' && c != '\\') continue;
      text.append(plain, from, i - from);
      from = i + 1;
      if (c >= 0x20) {
        text += {'\\', static_cast<char>(c)};
      } else if (c == '\n') {
        text += "\\n";
      } else {
        text += {'\\', 'u', '0', '0', hex[c >> 4], hex[c & 15]};
      }
    }
    text.append(plain, from);
    text += '"';
  }

  template <class T>
  void Write(const std::vector<T>& items) {
    text += '[';
    bool first = true;
    for (const T& item : items) {
      if (!std::exchange(first, false)) text += ',';
      Write(item);
    }
    text += ']';
  }

  void Write(const ValueDictionary& dictionary) {
    text += '{';
    bool first = true;
    for (auto& [key, value] : dictionary) {
      if (!std::exchange(first, false)) text += ',';
      Write(key);
      text += ':';
      if (hideSecrets && IsSecret(key)) {
        text += "\"***\"";
      } else {
        Write(value);
      }
    }
    text += '}';
  }

  bool hideSecrets;
};

std::string Write(const Value& value, bool hideSecrets) {
  Writer writer(hideSecrets);
  writer.Write(value);
  return std::move(writer.text);
}

}  // namespace

Value Parse(std::string_view text) {
  if (text.empty()) throw ParseError("There is no text.");
  // A parser keeps the memory of its largest document, so only small ones share one.
  static constexpr std::size_t largestShared = 1 << 20;
  thread_local dom::parser shared;
  dom::parser own;
  dom::parser& parser = text.size() > largestShared ? own : shared;
  dom::element document;
  if (auto error = parser.parse(text.empty() ? "" : text.data(), text.size()).get(document)) {
    throw ParseError(simdjson::error_message(error));
  }
  return Reader().Read(document);
}

std::vector<std::string> ForEachItem(
    std::string_view text, const std::function<void(std::string_view array, Element item)>& visit,
    const std::function<void(std::string_view array, std::string_view item)>& unreadable) try {
  namespace ondemand = simdjson::ondemand;
  const simdjson::padded_string padded(text);
  ondemand::parser outer;
  dom::parser inner;
  std::vector<std::string> arrays;
  ondemand::document document = outer.iterate(padded);
  for (ondemand::field field : document.get_object()) {
    const std::string name(std::string_view(field.unescaped_key()));
    if (field.value().type() != ondemand::json_type::array) continue;
    arrays.push_back(name);
    for (ondemand::value item : field.value().get_array()) {
      std::string_view json;
      if (item.type() == ondemand::json_type::object) {
        ondemand::object object = item.get_object();
        json = object.raw_json();
      } else if (item.type() == ondemand::json_type::array) {
        ondemand::array list = item.get_array();
        json = list.raw_json();
      } else {
        json = item.raw_json_token();
      }
      auto parsed = inner.parse(json.data(), json.size(), false);
      if (unreadable && parsed.error() == simdjson::NUMBER_ERROR) {
        unreadable(name, json);
      } else {
        visit(name, std::bit_cast<Element>(parsed.value()));
      }
    }
  }
  return arrays;
} catch (const simdjson::simdjson_error& error) {
  throw ParseError(error.what());
}

ValueKind Element::Kind() const {
  switch (std::bit_cast<dom::element>(*this).type()) {
    case dom::element_type::OBJECT:
      return ValueKind::Dictionary;
    case dom::element_type::ARRAY:
      return ValueKind::List;
    case dom::element_type::STRING:
      return ValueKind::Text;
    case dom::element_type::BOOL:
      return ValueKind::Bool;
    case dom::element_type::NULL_VALUE:
      return ValueKind::Null;
    default:
      return Int() ? ValueKind::Int : ValueKind::Double;
  }
}

Value Element::Value() const { return Reader().Read(std::bit_cast<dom::element>(*this)); }

std::optional<int> Element::Int() const {
  std::int64_t number;
  if (std::bit_cast<dom::element>(*this).get_int64().get(number)) return {};
  const auto narrow = static_cast<std::int32_t>(number);
  return narrow == number ? std::optional(narrow) : std::nullopt;
}

std::optional<std::string_view> Element::Text() const {
  std::string_view text;
  return std::bit_cast<dom::element>(*this).get_string().get(text) ? std::nullopt : std::optional(text);
}

std::optional<std::size_t> Element::Ints(std::span<int> into) const {
  dom::array array;
  if (std::bit_cast<dom::element>(*this).get_array().get(array)) return {};
  std::size_t count = 0;
  for (dom::element item : array) {
    const auto number = std::bit_cast<Element>(item).Int();
    if (!number) return {};
    if (count < into.size()) into[count] = *number;
    ++count;
  }
  return count;
}

void Element::ForEachField(const std::function<void(std::string_view, Element)>& visit) const {
  dom::object object;
  if (std::bit_cast<dom::element>(*this).get_object().get(object)) return;
  for (auto [key, field] : object) visit(key, std::bit_cast<Element>(field));
}

void Element::ForEachItem(const std::function<void(Element)>& visit) const {
  dom::array array;
  if (std::bit_cast<dom::element>(*this).get_array().get(array)) return;
  for (dom::element item : array) visit(std::bit_cast<Element>(item));
}

std::string Write(const Value& value) { return Write(value, false); }
std::string WriteForLog(const Value& value) { return Write(value, true); }

}  // namespace Json
