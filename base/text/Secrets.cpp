/*
 * Compares the end of a key with a fixed list of words.
 */
#include "base/text/Secrets.h"

#include <algorithm>

bool IsSecret(std::string_view key) {
  // Setting bit 0x20 turns an ASCII capital into its small letter, so the words themselves must be
  // in lower case.
  auto endsWith = [&](std::string_view word) {
    return key.size() >= word.size() &&
           std::equal(word.begin(), word.end(), key.end() - word.size(),
                      [](char wanted, char found) { return wanted == found || wanted == (found | 0x20); });
  };
  return endsWith("token") || endsWith("password") || endsWith("receipt") || endsWith("signature") ||
         endsWith("code");
}
