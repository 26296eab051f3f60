/*
 * Collects facts about the computer from /sys, /etc, /proc and the environment. The constructor
 * reads them once into plain fields, where a file that can't be read leaves an empty text. The
 * identifier is fetched on first use and then kept, while the network is examined anew on every
 * call.
 */
#include "engine/device/Machine.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/random.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <stdexcept>

#include "base/text/Hex.h"
#include "engine/device/Credentials.h"
#include "engine/runtime/Runtime.h"

namespace {

std::string FirstLine(const char* path) {
  std::string line;
  std::getline(std::ifstream(path) >> std::ws, line);
  return line;
}

// The value behind `key` and a separator, without quotes, in a file with one entry a line.
std::string Entry(const char* path, const std::string& key, char separator) {
  std::ifstream file(path);
  for (std::string line; std::getline(file, line);) {
    if (!line.starts_with(key)) continue;
    // The line PRETTY_NAME="My System" gives My System; one with nothing after the separator is
    // skipped, and the search goes on.
    const auto start = line.find_first_not_of(" \t\"", line.find(separator) + 1);
    const auto end = line.find_last_not_of(" \t\"");
    if (start != std::string::npos) return line.substr(start, end + 1 - start);
  }
  return "";
}

SystemLanguage LanguageOfSession() {
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    // The first variable that isn't empty decides, even when its language is unknown: with
    // LC_ALL=C, LANG is not asked.
    if (value && *value) return LanguageOf(value);
  }
  return SystemLanguage::Unknown;
}

std::string RandomIdentifier() {
  char bytes[16];
  if (getrandom(bytes, sizeof bytes, 0) != sizeof bytes)
    throw std::runtime_error("The system gives no random numbers.");
  return Hex({bytes, sizeof bytes});
}

}  // namespace

const char* const AppVersion = APP_VERSION;

// For the memory, 4194304 pages of 4096 bytes give 4096 * 4096 / 1024 = 16384 MB. A page count
// that can't be had is -1, and -1 / 1024 is 0, which stands for unknown.
Machine::Machine(Runtime& runtime)
    : model(FirstLine("/sys/class/dmi/id/product_name")),
      operatingSystem(Entry("/etc/os-release", "PRETTY_NAME", '=')),
      language(LanguageOfSession()),
      memory(static_cast<int>(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGE_SIZE) / 1024)),
      processor(Entry("/proc/cpuinfo", "model name", ':')),
#ifndef NDEBUG
      debugBuild(true),
#endif
      runtime(runtime) {
}

const std::string& Machine::UniqueIdentifier() {
  if (identifier.empty()) {
    constexpr auto Key = "device.unique_identifier";
    auto& credentials = runtime.System<Credentials>();
    if (!credentials.Has(Key)) credentials.SetString(Key, RandomIdentifier());
    identifier = credentials.GetString(Key);
  }
  return identifier;
}

Reachability Machine::GetReachability() const {
  ifaddrs* interfaces = nullptr;
  // If the interfaces can't be listed, a network is assumed.
  if (getifaddrs(&interfaces) != 0) return Reachability::LocalNetwork;
  bool reaches = false;
  for (const ifaddrs* entry = interfaces; entry; entry = entry->ifa_next) {
    const bool routed =
        entry->ifa_addr && (entry->ifa_addr->sa_family == AF_INET || entry->ifa_addr->sa_family == AF_INET6);
    // An address on a running interface other than loopback is enough; whether the internet
    // answers isn't tested.
    reaches |= routed && (entry->ifa_flags & IFF_RUNNING) && !(entry->ifa_flags & IFF_LOOPBACK);
  }
  freeifaddrs(interfaces);
  return reaches ? Reachability::LocalNetwork : Reachability::None;
}
