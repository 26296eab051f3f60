#include "base/text/Case.h"

#include <unicode/locid.h>
#include <unicode/uchar.h>

#include "base/text/Icu.h"

bool EqualIgnoringCase(std::string_view one, std::string_view two) {
  return one == two || Decode(one).caseCompare(Decode(two), U_FOLD_CASE_DEFAULT) == 0;
}

std::string ToLowerCase(std::string_view text) {
  return Encode(Decode(text).toLower(icu::Locale::getRoot()));
}
