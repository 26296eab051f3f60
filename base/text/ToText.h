#pragma once

#include <charconv>
#include <concepts>
#include <string>
#include <string_view>
#include <type_traits>

// Whether an item holds nothing. Numbers, texts and other plain values never do.
template <class T>
bool IsNull(const T& item) {
  if constexpr (requires {
                  { item.IsNull() } -> std::same_as<bool>;
                }) {
    return item.IsNull();
  } else if constexpr (requires {
                         { item.has_value() } -> std::same_as<bool>;
                       }) {
    return !item.has_value();
  } else if constexpr (std::is_pointer_v<T> || requires { item.get() == nullptr; }) {
    return item == nullptr;
  } else {
    return false;
  }
}

// The standard text form of anything: the shortest digits that read back as the same number, "true" and
// "false", what an object's own `ToString` says, "null" for nothing. The same under every locale.
template <class T>
std::string ToText(const T& item) {
  if constexpr (std::convertible_to<const T&, std::string_view>) {
    return std::string(std::string_view(item));
  } else if constexpr (std::same_as<T, bool>) {
    return item ? "true" : "false";
  } else if constexpr (std::is_arithmetic_v<T>) {
    char digits[48];
    return std::string(digits, std::to_chars(digits, digits + sizeof digits, item).ptr);
  } else if constexpr (std::is_enum_v<T>) {
    return ToText(static_cast<std::underlying_type_t<T>>(item));
  } else if constexpr (requires { item.ToString(); }) {
    return item.ToString();
  } else {
    return IsNull(item) ? "null" : ToText(*item);
  }
}
