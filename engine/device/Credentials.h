#pragma once

#include <functional>
#include <future>
#include <memory>
#include <optional>

#include "engine/device/KeyValueStore.h"

class Runtime;

// One entry of the desktop's key ring. Both calls may ask the player for his password, and wait for him.
struct KeyRing {
  struct Entry {
    enum State { Absent, Locked, Open } state = Absent;
    std::string text;
  };
  std::function<Entry()> read;
  std::function<bool(const std::string& text)> write;

  static KeyRing OfDesktop(const std::string& installation);
};

// Secrets that outlast the program: the remembered token, the device's identity. They lie in the desktop's key ring or,
// until `Open` has found one, in a file that only its owner can read. Each change is written before its call returns:
// into that file for as long as the key ring keeps a write waiting. Nothing of them may reach a log.
class Credentials final : public KeyValueStore {
 public:
  enum class Opening {
    Waiting,
    Done,        // the key ring is open, or there is none
    Locked,      // the key ring holds a sign-in that can't be read
    TwoSignIns,  // the file holds another sign-in, made while the ring was locked; both stay until `Keep`
  };
  enum class SignIn { OfKeyRing, OfFile };

  explicit Credentials(Runtime& runtime);
  Credentials(std::string file, std::optional<KeyRing> keyRing);

  // Asks the key ring on a thread of its own. Call it again as long as it answers `Waiting`.
  Opening Open();
  void Keep(SignIn chosen);  // drops the other sign-in
  // Whether the secrets would outlast the program. A write that a full disk has refused is tried again now, and every
  // few seconds.
  bool Save();

  std::optional<KeyRing> keyRing;  // a test puts its own in place
  // Where a file that can't be read was moved to, because it may hold a guest's only way back. Empty if all is well.
  std::string damagedFile;

 private:
  struct Writer;
  void Changed() override;

  std::string file;
  std::future<KeyRing::Entry> asked;
  std::string found;               // in the key ring
  std::shared_ptr<Writer> writer;  // once the secrets are the key ring's
  bool isSaved = true;
};
