#pragma once

#include <string_view>

// Whether a value under this key must stay out of logs: the key is or ends in "token", "password", "receipt",
// "signature" or "code", in whatever case.
bool IsSecret(std::string_view key);
