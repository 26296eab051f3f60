/*
 * Builds coloured text from the configured token once, in PostConstruct, so a token that changes
 * later isn't shown.
 */
#include "core/views/brivantortoken/BrivantorTokenView.h"

#include "framework/ui/ColorHelper.h"

namespace Core::Views::BrivantorToken {

namespace {

std::string ColorDigits(const std::string& token, const Color& color) {
  const std::string open = "<color=#" + Qel::UI::ColorHelper::EncodeAsHex(color) + ">";
  std::string text;
  bool isInDigits = false;
  for (const char letter : token) {
    const bool isDigit = letter >= '0' && letter <= '9';
    // A tag is written only where digits and other letters meet: for ab12cd, one opens before the
    // 1 and one closes before the c.
    if (isDigit != isInDigits) text += isDigit ? open : "</color>";
    isInDigits = isDigit;
    text += letter;
  }
  return text;
}

}  // namespace

void BrivantorTokenView::PostConstruct() {
  ui->TokenLabel->SetColor(ui->DefaultColor);
  ui->TokenLabel->SetText(ColorDigits(ConfigController->Config().codes()->brivantor_token(), ui->DigitColor));
}

}  // namespace Core::Views::BrivantorToken
