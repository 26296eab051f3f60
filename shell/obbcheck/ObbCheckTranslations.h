#pragma once

#include "engine/device/SystemLanguage.h"

namespace ObbCheck {

// The texts of the first scene, which runs before text files can be loaded.
struct Translation {
  SystemLanguage Language;
  const char *Title, *Info1, *Info2, *BtnLeave, *BtnGrantAccess;
};

const Translation& TranslationFor(SystemLanguage language);  // or else the English one

}  // namespace ObbCheck
