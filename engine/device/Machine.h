#pragma once

#include <string>

#include "engine/device/SystemLanguage.h"

class Runtime;

extern const char* const AppVersion;  // set in CMakeLists.txt, and nowhere else

enum class Reachability { None, Carrier, LocalNetwork };

// What the program knows of the machine that it runs on. The facts are plain fields, so a test writes its own.
struct Machine {
  explicit Machine(Runtime& runtime);

  std::string model;            // may be empty
  std::string operatingSystem;  // as a text for people
  std::string platform = "Linux";
  SystemLanguage language = SystemLanguage::Unknown;
  int memory = 0;  // in MB, 0 = unknown
  std::string processor;
  bool debugBuild = false;

  // These form the user agent.
  std::string engineName = "Brivantor";
  std::string engineVersion = "1.0";
  std::string appVersion = AppVersion;

  // Made at random once for an installation. It is the only credential of a guest's account: never log it.
  const std::string& UniqueIdentifier();
  Reachability GetReachability() const;

 private:
  Runtime& runtime;
  std::string identifier;
};
