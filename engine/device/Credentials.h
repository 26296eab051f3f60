#pragma once

#include "engine/device/KeyValueStore.h"

class Runtime;

// Secrets that outlast the program: the remembered token, the device's identity. They lie in the desktop's
// key ring where there is one, else in a file that only its owner can read, and are written before the call
// returns. Nothing of them may reach a log.
class Credentials final : public KeyValueStore {
 public:
  explicit Credentials(Runtime& runtime);
  Credentials(std::string file, bool askKeyRing);

 private:
  void Changed() override;
  bool ReadKeyRing();
  bool WriteKeyRing() const;

  std::string file;  // also tells the entries of several installations apart
  bool inKeyRing;
};
