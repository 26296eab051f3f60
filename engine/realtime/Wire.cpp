/*
 * Turns messages into frames and back. `Pack` encodes a message with `Writer`, then compresses,
 * then encrypts, and puts a head of flags and length in front; `Unpack` undoes these steps in the
 * opposite order and decodes with `Reader`. On the receiving side `FrameSize` comes first: it
 * tells from the head how many bytes belong together, and `Unpack` relies on getting exactly such
 * a whole frame. `Writer` and `Reader` mirror each other, so a change to the layout of a type has
 * to be made in both.
 */
#include "engine/realtime/Wire.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <bit>
#include <cstring>
#include <memory>

#include "base/text/Hex.h"
#include "base/text/Utf8.h"
#include "engine/device/Cipher.h"

namespace {

enum Flag : unsigned char { Always = 0x80, Encrypted = 0x40, Compressed = 0x20, LongLength = 0x08 };

// Controller and action are folded into one number: 10013 is action 13 of controller 1.
constexpr int ActionsPerController = 10000;
constexpr int DeepestNesting = 32;
// Type byte for a text whose length needs 32 bits instead of 16.
constexpr std::uint8_t LongText = 20;
constexpr std::size_t LongestShort = 32767;

// Swaps the bytes on a little-endian machine, and serves both directions because swapping twice
// restores the number. The 16-bit number 300, 0x012C, goes out as 01 2C. Floating-point numbers
// are swapped by their bits, and single bytes stay as they are.
template <class T>
T BigEndian(T number) {
  if constexpr (sizeof(T) == 2)
    return std::bit_cast<T>(__builtin_bswap16(std::bit_cast<std::uint16_t>(number)));
  if constexpr (sizeof(T) == 4)
    return std::bit_cast<T>(__builtin_bswap32(std::bit_cast<std::uint32_t>(number)));
  if constexpr (sizeof(T) == 8)
    return std::bit_cast<T>(__builtin_bswap64(std::bit_cast<std::uint64_t>(number)));
  return number;
}

// `Any` writes a type byte and then the data, while the `Data` overloads write no type of their
// own. Items of a typed array therefore go out bare, and those of a `ValueList` or a dictionary
// each carry their type.
class Writer {
 public:
  std::string out;

  template <class T>
  void Number(T number) {
    number = BigEndian(number);
    out.append(reinterpret_cast<const char*>(&number), sizeof number);
  }

  void Object(const ValueDictionary& object) {
    Number(static_cast<std::uint8_t>(ValueKind::Dictionary));
    Data(object);
  }

 private:
  void Any(const Value& value) {
    if (value.Kind() == ValueKind::Object) throw WireError("A message holds something that can't be sent.");
    const auto* text = value.If<std::string>();
    // Only a text that stands as a value has this way out. Dictionary keys and the items of a text
    // array go straight to `Data`, where more than 32767 bytes throw.
    if (text && text->size() > LongestShort) {
      Number(LongText);
      Number(static_cast<std::int32_t>(text->size()));
      out += *text;
      return;
    }
    Number(static_cast<std::uint8_t>(value.Kind()));
    value.VisitData([this](const auto& data) { Data(data); });
  }

  template <class T>
    requires std::is_arithmetic_v<T>
  void Data(T number) {
    Number(number);
  }
  void Data(const std::string& text) {
    Count(text.size());
    out += text;
  }
  // Bytes are counted in 32 bits, unlike the other arrays, so `Count` and its limit don't apply.
  void Data(const std::vector<std::uint8_t>& bytes) {
    Number(static_cast<std::int32_t>(bytes.size()));
    out.append(bytes.begin(), bytes.end());
  }
  template <class T>
  void Data(const std::vector<T>& items) {
    Count(items.size());
    for (const T& item : items) Data(item);
  }
  void Data(const ValueList& items) {
    Count(items.size());
    for (const Value& item : items) Any(item);
  }
  void Data(const ValueDictionary& object) {
    Count(object.Count());
    for (const auto& [key, value] : object) {
      Data(key);
      Any(value);
    }
  }
  void Count(std::size_t count) {
    if (count > LongestShort) throw WireError("A message holds a text or list that is too long.");
    Number(static_cast<std::int16_t>(count));
  }
};

// Reads from the front of `left`, which shrinks with each step. It copies nothing up front, so the
// bytes given to it must outlive it.
class Reader {
 public:
  explicit Reader(std::string_view bytes) : left(bytes) {}

  template <class T>
  T Number() {
    T number;
    // Copied because a number may start at any address in the message; `Take` has checked the
    // length before.
    std::memcpy(&number, Take(sizeof number).data(), sizeof number);
    return BigEndian(number);
  }

  ValueDictionary Object() {
    if (Number<std::uint8_t>() != static_cast<std::uint8_t>(ValueKind::Dictionary)) {
      throw WireError("A message isn't an object.");
    }
    return Entries();
  }

 private:
  std::string_view Take(std::size_t size) {
    if (size > left.size()) throw WireError("A message ends in the middle.");
    auto taken = left.substr(0, size);
    left.remove_prefix(size);
    return taken;
  }

  // Every item takes at least one byte, so a count can't claim more than what is there.
  template <class Length>
  std::size_t Count() {
    auto count = Number<Length>();
    if (count < 0 || static_cast<std::size_t>(count) > left.size())
      throw WireError("A message has a wrong count.");
    return static_cast<std::size_t>(count);
  }

  template <class Length>
  std::string_view Text() {
    auto text = Take(Count<Length>());
    if (!IsUtf8(text)) throw WireError("A message holds a broken text.");
    return text;
  }

  ValueDictionary Entries() {
    Nesting nesting(depth);
    std::size_t count = Count<std::int16_t>();
    ValueDictionary entries;
    // An entry needs at least 3 bytes, two for the length of its key and one for its type. A count
    // of 30 with 30 bytes left thus reserves room for 10 entries, and the loop then throws when
    // the bytes run out.
    entries.Reserve(static_cast<int>(std::min(count, left.size() / 3)));
    for (; count > 0; --count) {
      auto key = Text<std::int16_t>();
      entries[key] = Any();
    }
    return entries;
  }

  ValueList Items() {
    Nesting nesting(depth);
    ValueList items;
    for (std::size_t count = Count<std::int16_t>(); count > 0; --count) items.Add(Any());
    return items;
  }

  template <class T>
  std::vector<T> Array() {
    std::size_t count = Count<std::int16_t>();
    std::vector<T> items;
    for (; count > 0; --count) {
      if constexpr (std::is_same_v<T, std::string>)
        items.emplace_back(Text<std::int16_t>());
      else
        items.push_back(Number<T>());
    }
    return items;
  }

  // Calls itself through `Items` and `Entries` for nested values; `Nesting` in those two bounds
  // the recursion.
  Value Any() {
    auto type = Number<std::uint8_t>();
    // Has to come before the switch, since this byte is no `ValueKind` of a text but a mark of its
    // own.
    if (type == LongText) return Text<std::int32_t>();
    switch (static_cast<ValueKind>(type)) {
      case ValueKind::Null:
        return {};
      case ValueKind::Bool:
        return Number<std::uint8_t>() != 0;
      case ValueKind::Byte:
        return Number<std::uint8_t>();
      case ValueKind::Short:
        return Number<std::int16_t>();
      case ValueKind::Int:
        return Number<std::int32_t>();
      case ValueKind::Long:
        return Number<std::int64_t>();
      case ValueKind::Float:
        return Number<float>();
      case ValueKind::Double:
        return Number<double>();
      case ValueKind::Text:
        return Text<std::int16_t>();
      case ValueKind::Bools: {
        auto bytes = Take(Count<std::int16_t>());
        return std::vector<bool>(bytes.begin(), bytes.end());
      }
      case ValueKind::Bytes: {
        auto bytes = Take(Count<std::int32_t>());
        return std::vector<std::uint8_t>(bytes.begin(), bytes.end());
      }
      case ValueKind::Shorts:
        return Array<std::int16_t>();
      case ValueKind::Ints:
        return Array<std::int32_t>();
      case ValueKind::Longs:
        return Array<std::int64_t>();
      case ValueKind::Floats:
        return Array<float>();
      case ValueKind::Doubles:
        return Array<double>();
      case ValueKind::Texts:
        return Array<std::string>();
      case ValueKind::List:
        return Items();
      case ValueKind::Dictionary:
        return Entries();
      // This kind and bytes that match no case both end at the throw below.
      case ValueKind::Object:
        break;
    }
    throw WireError("A message holds an unknown type.");
  }

  // Counts the open lists and dictionaries for as long as each is being read. The outermost object
  // is level 1, so level 33 throws. The depth stays raised after that throw, which does no harm
  // because the exception abandons the whole `Reader`.
  struct Nesting {
    explicit Nesting(int& depth) : depth(depth) {
      if (++depth > DeepestNesting) throw WireError("A message is nested too deep.");
    }
    ~Nesting() { --depth; }
    int& depth;
  };

  std::string_view left;
  int depth = 0;
};

// `size` goes in as the room available, which `compressBound` makes enough for the worst case, and
// comes back as the length really used.
std::string Deflate(std::string_view plain) {
  uLongf size = compressBound(plain.size());
  std::string packed(size, '\0');
  compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(plain.data()),
           plain.size());
  packed.resize(size);
  return packed;
}

// Grows with what really comes out, since the packed bytes don't tell how much that will be.
std::string Inflate(std::string_view packed, std::size_t largest) {
  z_stream stream{};
  if (inflateInit(&stream) != Z_OK) throw WireError("A message can't be unpacked.");
  // Frees zlib's state on every way out, including the throws in the loop.
  std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, inflateEnd);
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
  stream.avail_in = static_cast<uInt>(packed.size());
  std::string plain;
  char buffer[16384];
  for (int result = Z_OK; result != Z_STREAM_END;) {
    stream.next_out = reinterpret_cast<Bytef*>(buffer);
    stream.avail_out = sizeof buffer;
    result = inflate(&stream, Z_NO_FLUSH);
    // A stream that is cut off ends here too: once the input is used up, `inflate` makes no
    // progress and returns `Z_BUF_ERROR`, so the loop can't run forever.
    if (result != Z_OK && result != Z_STREAM_END) throw WireError("A message can't be unpacked.");
    plain.append(buffer, sizeof buffer - stream.avail_out);
    // Checked after each piece, so the text exceeds the limit by at most one buffer of 16384 bytes
    // before it is given up.
    if (plain.size() > largest) throw WireError("A message is too large.");
  }
  return plain;
}

std::string Crypt(std::string_view bytes, const std::string& secret, bool encrypt) {
  // Reached only when decrypting, because `Pack` asks `IsEncrypted` first.
  if (secret.empty()) throw WireError("An encrypted message came without a key.");
  const std::string_view key(secret.data(), Cipher::KeySize), vector(secret.data() + key.size(), key.size());
  try {
    return encrypt ? Cipher::Encrypt(bytes, key, vector) : Cipher::Decrypt(bytes, key, vector);
  } catch (const Cipher::Error&) {
    throw WireError("A message can't be decrypted.");
  }
}

// Throws alike when the value is no list, when the list is too short and when the field has
// another type.
template <class T>
T FieldAt(const Value& room, int position) {
  const auto* fields = room.If<ValueList>();
  if (fields && position < fields->Count()) {
    if (auto found = (*fields)[position].If<T>()) return *found;
  }
  throw WireError("A room has an unknown form.");
}

}  // namespace

// The order is the format: `From` reads the id at position 0, the name at 1 and the two user
// counts at 6 and 7, so nothing may be inserted before those.
Value WireRoom::ToValue() const {
  return ValueList{id, name, "default", false, false, false, users, mostUsers, ValueList()};
}

WireRoom WireRoom::From(const Value& value) {
  return {FieldAt<std::int32_t>(value, 0), FieldAt<std::string>(value, 1), FieldAt<std::int16_t>(value, 6),
          FieldAt<std::int16_t>(value, 7)};
}

// The zeros are typed so that they go out as 16-bit numbers; a bare 0 would be an int and get
// another type byte.
Value WireUser::ToValue() const { return ValueList{id, name, std::int16_t{0}, std::int16_t{0}, ValueList()}; }

std::string Wire::Encode(const ValueDictionary& object) {
  Writer writer;
  writer.out.reserve(1024);
  writer.Object(object);
  // A member isn't moved by a plain return, so without the move the whole text would be copied.
  return std::move(writer.out);
}

ValueDictionary Wire::Decode(std::string_view bytes) { return Reader(bytes).Object(); }

std::string Wire::Pack(const WireMessage& message) const {
  std::string payload = Encode({{"c", static_cast<std::uint8_t>(message.action / ActionsPerController)},
                                {"a", static_cast<std::int16_t>(message.action % ActionsPerController)},
                                {"p", message.parameters}});
  unsigned char flags = Always;
  // The threshold is compared with the size before compression. Compressing has to come before
  // encrypting, since encrypted bytes hardly shrink.
  if (payload.size() >= compressFrom) {
    payload = Deflate(payload);
    flags |= Compressed;
  }
  if (IsEncrypted()) {
    payload = Crypt(payload, secret, true);
    flags |= Encrypted;
  }
  // Measured after compression and encryption and without the head, the same length that
  // `FrameSize` checks on arrival.
  if (payload.size() > largestMessage) throw WireError("A message is too large to be sent.");
  Writer frame;
  frame.out.reserve(payload.size() + 5);
  // A payload of 65535 bytes still has a head of 3 bytes; one more byte needs the long form with
  // 5.
  if (payload.size() > 65535) {
    // The cast keeps this to one byte, because the `|` yields an int and `Number` would write
    // four.
    frame.Number(static_cast<std::uint8_t>(flags | LongLength));
    frame.Number(static_cast<std::uint32_t>(payload.size()));
  } else {
    frame.Number(flags);
    frame.Number(static_cast<std::uint16_t>(payload.size()));
  }
  frame.out += payload;
  return std::move(frame.out);
}

// The result counts the head as well and may exceed what has been received; the caller then waits
// for the rest. A plain payload of 300 bytes begins with 80 01 2C and gives 303. The limit is
// checked as soon as the head is there, before the body has to be collected.
std::size_t Wire::FrameSize(std::string_view received, std::size_t largest) {
  if (received.empty()) return 0;
  auto flags = static_cast<unsigned char>(received[0]);
  if (!(flags & Always)) throw WireError("What arrived is no frame.");
  std::size_t head = flags & LongLength ? 5 : 3;
  if (received.size() < head) return 0;
  Reader reader(received.substr(1));
  std::size_t length = flags & LongLength ? reader.Number<std::uint32_t>() : reader.Number<std::uint16_t>();
  if (length > largest) throw WireError("A message is too large.");
  return head + length;
}

// Needs a whole frame as measured by `FrameSize`: the length in the head isn't compared again, and
// an empty frame throws `std::out_of_range` instead of `WireError`.
WireMessage Wire::Unpack(std::string_view frame) const {
  auto flags = static_cast<unsigned char>(frame.at(0));
  std::string_view payload = frame.substr(flags & LongLength ? 5 : 3);
  // Declared out here because `payload` is only a view and goes on pointing into them.
  std::string decrypted, inflated;
  if (flags & Encrypted) payload = decrypted = Crypt(payload, secret, false);
  if (flags & Compressed) payload = inflated = Inflate(payload, largestUnpacked);
  // Covers payloads that weren't compressed, which `Inflate` hasn't measured.
  if (payload.size() > largestUnpacked) throw WireError("A message is too large.");

  ValueDictionary object = Decode(payload);
  auto controller = object.Get("c").If<std::uint8_t>();
  auto action = object.Get("a").If<std::int16_t>();
  auto parameters = object.Get("p").If<ValueDictionary>();
  if (!controller || !action || *action < 0) throw WireError("A message has an unknown form.");
  // A number without a name in `Action` is still a valid value, as the enum has a fixed underlying
  // type. Missing parameters become an empty object.
  return {static_cast<WireMessage::Action>(*controller * ActionsPerController + *action),
          parameters ? *parameters : ValueDictionary()};
}

void Wire::Encrypt(std::string_view keyAndVector) {
  // Throws before anything is stored, so a bad key leaves the previous state in place.
  if (keyAndVector.size() != 32) throw WireError("The server's key has a wrong length.");
  secret = keyAndVector;
}

// The MD5 digest of token and password joined in this order, as 32 hex digits. The token makes the
// proof differ from session to session for the same password.
std::string Wire::PasswordProof(std::string_view sessionToken, std::string_view password) {
  std::string text = std::string(sessionToken) + std::string(password);
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned int size = 0;
  EVP_Digest(text.data(), text.size(), digest, &size, EVP_md5(), nullptr);
  return Hex({reinterpret_cast<const char*>(digest), size});
}
