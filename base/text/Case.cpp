/*
 * Compares and converts UTF-8 texts by decoding them to ICU strings and encoding the result.
 */
#include "base/text/Case.h"

#include <unicode/locid.h>
#include <unicode/translit.h>

#include <memory>
#include <stdexcept>

#include "base/text/Icu.h"

bool EqualIgnoringCase(std::string_view one, std::string_view two) {
  // Equal bytes need no decoding. Otherwise full case folding decides, so "STRASSE" equals
  // "straße".
  return one == two || Decode(one).caseCompare(Decode(two), U_FOLD_CASE_DEFAULT) == 0;
}

std::string ToLowerCase(std::string_view text) {
  // The root locale keeps language rules out: "I" becomes "i" even for a Turkish user.
  return Encode(Decode(text).toLower(icu::Locale::getRoot()));
}

std::string ToPlainLetters(std::string_view text) {
  // Built on the first call and kept; if that throws, the next call tries again.
  static const auto toPlain = [] {
    UErrorCode error = U_ZERO_ERROR;
    std::unique_ptr<icu::Transliterator> made(
        icu::Transliterator::createInstance("Latin-ASCII; Lower", UTRANS_FORWARD, error));
    if (!made) throw std::runtime_error(std::string("No rules for plain letters: ") + u_errorName(error));
    return made;
  }();
  icu::UnicodeString letters = Decode(text);
  toPlain->transliterate(letters);
  return Encode(letters);
}
