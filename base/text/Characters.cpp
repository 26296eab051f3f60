/*
 * Walks a UTF-8 text with ICU's character iterator and collects each boundary as a byte offset.
 */
#include "base/text/Characters.h"

#include <unicode/brkiter.h>
#include <unicode/utext.h>

#include <memory>

std::vector<std::size_t> CharacterBounds(std::string_view text) {
  UErrorCode error = U_ZERO_ERROR;
  // Each thread has its own iterator, because setting a text and stepping change its state.
  thread_local const std::unique_ptr<icu::BreakIterator> iterator(
      icu::BreakIterator::createCharacterInstance(icu::Locale::getRoot(), error));
  // Reading UTF-8 directly makes the positions byte offsets: a two-byte "é" gives 0 and 2.
  const std::unique_ptr<UText, UText* (*)(UText*)> source(
      utext_openUTF8(nullptr, text.data(), static_cast<std::int64_t>(text.size()), &error), utext_close);
  iterator->setText(source.get(), error);
  std::vector<std::size_t> bounds;
  for (std::int32_t place = iterator->first(); place != icu::BreakIterator::DONE; place = iterator->next())
    bounds.push_back(static_cast<std::size_t>(place));
  return bounds;
}
