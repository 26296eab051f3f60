#include "base/text/Case.h"

#include <unicode/locid.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

namespace {

icu::UnicodeString Decode(std::string_view text) {
  return icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<int32_t>(text.size())));
}

}  // namespace

bool EqualIgnoringCase(std::string_view one, std::string_view two) {
  return one == two || Decode(one).caseCompare(Decode(two), U_FOLD_CASE_DEFAULT) == 0;
}

std::string ToLowerCase(std::string_view text) {
  std::string lower;
  Decode(text).toLower(icu::Locale::getRoot()).toUTF8String(lower);
  return lower;
}
