#include "base/text/Case.h"

#include <unicode/uchar.h>
#include <unicode/unistr.h>

bool EqualIgnoringCase(std::string_view one, std::string_view two) {
  if (one == two) return true;
  auto decode = [](std::string_view text) {
    return icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<int32_t>(text.size())));
  };
  return decode(one).caseCompare(decode(two), U_FOLD_CASE_DEFAULT) == 0;
}
