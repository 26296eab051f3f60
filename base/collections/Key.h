#pragma once

#include <cstdint>
#include <cstring>
#include <functional>
#include <string>
#include <string_view>

// How a `Dictionary` looks a key up: the form in which it takes the key, and the key's hash.
// Any type with equality and a `std::hash` can be a key.
template <class K>
struct KeyLookup {
  using Form = const K&;
  static std::uint32_t Hash(const K& key) {
    // Numbers and addresses hash to themselves, which would crowd the table.
    return static_cast<std::uint32_t>((std::hash<K>()(key) * 0x9E3779B97F4A7C15u) >> 32);
  }
  static const K& Plain(const K& key) { return key; }
};

// A text with its hash. For a literal an optimizing compiler works the hash out beforehand.
class TextKey {
 public:
  template <std::convertible_to<std::string_view> T>
  constexpr TextKey(const T& text) : text(text), hash(HashOf(this->text)) {}

  constexpr std::string_view Text() const { return text; }
  constexpr std::uint32_t Hash() const { return hash; }

 private:
  // Eight bytes in each step; the last step takes the last eight bytes, even if some of them were taken before.
  static constexpr std::uint32_t HashOf(std::string_view text) {
    const char* at = text.data();
    std::size_t left = text.size();
    std::uint64_t hash = left;
    if (left >= 8) {
      for (; left > 8; left -= 8, at += 8) hash = Mix(hash ^ Read<8>(at));
      hash = Mix(hash ^ Read<8>(at + left - 8));
    } else if (left >= 4) {
      hash = Mix(hash ^ (Read<4>(at) | Read<4>(at + left - 4) << 32));
    } else if (left > 0) {
      hash = Mix(hash ^ (Read<1>(at) | Read<1>(at + left / 2) << 8 | Read<1>(at + left - 1) << 16));
    }
    return static_cast<std::uint32_t>(hash);
  }
  // Both halves of a long product: each bit of the text reaches all bits of the hash.
  static constexpr std::uint64_t Mix(std::uint64_t bits) {
    const auto product = static_cast<unsigned __int128>(bits ^ 0x9E3779B97F4A7C15u) * 0xD6E8FEB86659FD93u;
    return static_cast<std::uint64_t>(product) ^ static_cast<std::uint64_t>(product >> 64);
  }
  template <std::size_t N>
  static constexpr std::uint64_t Read(const char* at) {
    std::uint64_t bits = 0;
    if (std::is_constant_evaluated()) {
      for (std::size_t i = 0; i < N; ++i)
        bits |= static_cast<std::uint64_t>(static_cast<unsigned char>(at[i])) << (8 * i);
    } else {
      std::memcpy(&bits, at, N);
    }
    return bits;
  }

  std::string_view text;
  std::uint32_t hash;
};

template <>
struct KeyLookup<std::string> {
  using Form = TextKey;
  static std::uint32_t Hash(TextKey key) { return key.Hash(); }
  static std::string_view Plain(TextKey key) { return key.Text(); }
};
