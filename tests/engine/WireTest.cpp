/*
 * Checks the binary form of realtime messages: what is packed comes back equal, the bytes of one
 * message are fixed, and broken or oversized data ends in a WireError. Encode and Decode deal with
 * a bare dictionary, while Pack and Unpack put a frame around it that may be compressed and
 * encrypted. FrameSize tells from the first bytes how long a frame is. Everything is the sample
 * for both the round trips and the cut data.
 */
#include "engine/realtime/Wire.h"

#include <gtest/gtest.h>

#include "base/Json.h"

namespace {

using namespace std::string_literals;

// Besides one value of each kind it holds the edges: empty lists and texts, and a text of 40000
// bytes, more than a signed two-byte length can count (32767).
ValueDictionary Everything() {
  return {
      {"null", nullptr},
      {"bool", true},
      {"byte", std::uint8_t{200}},
      {"short", std::int16_t{-2}},
      {"int", -70000},
      {"long", std::int64_t{-5'000'000'000}},
      {"float", 0.1f},
      {"double", -1e300},
      {"text", "Ελλάδα"},
      {"long text", std::string(40000, 'x')},
      {"bools", std::vector<bool>{true, false, true}},
      {"bytes", std::vector<std::uint8_t>(70000, 7)},
      {"shorts", std::vector<std::int16_t>{1, -1}},
      {"ints", std::vector<int>{}},
      {"longs", std::vector<std::int64_t>{1, -1}},
      {"floats", std::vector<float>{0.5f}},
      {"doubles", std::vector<double>{0.1, 2}},
      {"texts", std::vector<std::string>{"", "b"}},
      {"list", ValueList{1, "two", ValueDictionary{{"three", 3.0f}}, nullptr}},
      {"empty", ValueDictionary()},
  };
}

TEST(Wire, EveryKindOfValueTravelsInEveryKindOfFrame) {
  for (bool compressed : {false, true}) {
    for (bool encrypted : {false, true}) {
      Wire wire;
      if (compressed) wire.compressFrom = 0;
      if (encrypted) wire.Encrypt("0123456789abcdefFEDCBA9876543210");
      std::string frame = wire.Pack({WireMessage::Extension, Everything()});
      // The size includes the header. The limit of 1 MB has to stay above the largest frame here,
      // about 110 KB without compression.
      EXPECT_EQ(Wire::FrameSize(frame, 1 << 20), frame.size());
      WireMessage received = wire.Unpack(frame);
      EXPECT_EQ(received.action, WireMessage::Extension);
      EXPECT_EQ(received.parameters, Everything());
      // The text may be readable in the plain frame only. This catches a frame that is marked as
      // changed but carries its content as it was.
      EXPECT_EQ(frame.find("Ελλάδα") == std::string::npos, encrypted || compressed);
    }
  }
}

// Fixed bytes, so that both ends can't drift away from the server's encoding together.
TEST(Wire, BytesOfAMessage) {
  Wire wire;
  // The length 0x24 is the 36 bytes after it. Numbers put the high byte first, so 258 ends in 01
  // 02, and text lengths count bytes, so the é has 2. The literal is split before letters such as
  // c, which would otherwise belong to the escape before them, and needs the s at its end because
  // of the zero bytes.
  EXPECT_EQ(wire.Pack({WireMessage::Extension, {{"n", 258}, {"s", "é"}}}),
            "\x80\x00\x24\x12\x00\x03"
            "\x00\x01"
            "c\x02\x01"
            "\x00\x01"
            "a\x03\x00\x0D"
            "\x00\x01"
            "p\x12\x00\x02"
            "\x00\x01"
            "n\x04\x00\x00\x01\x02"
            "\x00\x01"
            "s\x08\x00\x02\xC3\xA9"s);
  EXPECT_EQ(Wire::PasswordProof("token", "secret"), "1b1a89638a879e20d862efa7d1ea4dfb");
}

TEST(Wire, HostileObjects) {
  std::string deep = "\x12\x00\x01\x00\x01"s + "a";
  // Each round opens one more list with a single element. A decoder that called itself for each
  // level without a limit would run out of stack.
  for (int i = 0; i < 100'000; ++i) deep += "\x11\x00\x01"s;
  // Most cases begin with a good dictionary of one entry and its key k, so that the fault lies in
  // the value. The 2 GB lengths have only three bytes behind them and must be held against what is
  // left.
  const std::pair<const char*, std::string> cases[] = {
      {"nothing", ""},
      {"no object", "\x04\x00\x00\x00\x01"s},
      {"count of more than there is", "\x12\x7F\xFF"s},
      {"negative count", "\x12\xFF\xFF"s},
      {"key past the end", "\x12\x00\x01\x00\x09key"s},
      {"text past the end", "\x12\x00\x01\x00\x01k\x08\x00\x05txt"s},
      {"long text of 2 GB", "\x12\x00\x01\x00\x01k\x14\x7F\xFF\xFF\xFFtxt"s},
      {"bytes of 2 GB", "\x12\x00\x01\x00\x01k\x0A\x7F\xFF\xFF\xFFtxt"s},
      {"number past the end", "\x12\x00\x01\x00\x01k\x07\x00"s},
      {"array past the end", "\x12\x00\x01\x00\x01k\x0C\x00\x02\x00\x00\x00\x01\x00"s},
      {"unknown type", "\x12\x00\x01\x00\x01k\x13"s},
      {"broken UTF-8", "\x12\x00\x01\x00\x01k\x08\x00\x02\xC3("s},
      {"broken UTF-8 in a key", "\x12\x00\x01\x00\x01\xFF\x00"s},
      {"nested too deep", deep},
  };
  for (const auto& [name, bytes] : cases) EXPECT_THROW(Wire::Decode(bytes), WireError) << name;

  // However a good object is cut, it is an error and nothing worse.
  std::string whole = Wire::Encode(Everything());
  // Every cut within the first 300 bytes is tried, then each 997th, since the whole is over 100 KB
  // and each try decodes from the beginning.
  for (std::size_t size = 0; size < whole.size(); size += size < 300 ? 1 : 997) {
    EXPECT_THROW(Wire::Decode(std::string_view(whole).substr(0, size)), WireError) << size;
  }
}

TEST(Wire, HostileFrames) {
  EXPECT_THROW(Wire::FrameSize("GET / HTTP/1.1", 1000), WireError);
  EXPECT_THROW(Wire::FrameSize("\x88\xFF\xFF\xFF\xFF"s, 1000), WireError);
  // The header isn't complete yet, and 0 means that more bytes are needed. With all four bytes of
  // the length, as above, it is beyond the limit and an error.
  EXPECT_EQ(Wire::FrameSize("\x88\xFF\xFF"s, 1000), 0u);

  Wire plain, encrypted, compressed;
  encrypted.Encrypt(std::string(32, 'k'));
  compressed.compressFrom = 0;
  EXPECT_THROW(plain.Unpack("\x80\x00\x00"s), WireError);
  EXPECT_THROW(plain.Unpack(encrypted.Pack({WireMessage::Ping, {}})), WireError);
  EXPECT_THROW(encrypted.Unpack("\xC0\x00\x03"s + "abc"), WireError);
  EXPECT_THROW(plain.Unpack("\xA0\x00\x03"s + "abc"), WireError);

  // A frame of some kilobytes that unpacks to many times the limit.
  std::string bomb =
      compressed.Pack({WireMessage::Ping, {{"zeros", ValueList(150, std::string(32000, '0'))}}});
  EXPECT_LT(bomb.size(), 30'000u);
  EXPECT_THROW(plain.Unpack(bomb), WireError);
}

TEST(Wire, WhatCantBeSent) {
  Wire wire;
  wire.largestMessage = 1000;
  EXPECT_THROW(wire.Pack({WireMessage::Extension, {{"text", std::string(2000, 'x')}}}), WireError);
  EXPECT_THROW(Wire::Encode({{"object", std::make_shared<Storable>()}}), WireError);
  // The count has two bytes with a sign, and 40000 would arrive as a negative one.
  EXPECT_THROW(Wire::Encode({{"list", ValueList(40'000)}}), WireError);
}

}  // namespace
