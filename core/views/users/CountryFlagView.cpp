/*
 * Shows the fallback flag at once and replaces it when the real one has loaded; if loading fails,
 * the error is logged and the fallback stays.
 */
#include "core/views/users/CountryFlagView.h"

#include "base/Log.h"
#include "engine/scene/Object.h"

namespace Core::Views::Users {

void CountryFlagView::Clear() {
  // An empty code also makes a flag that is still loading fail the comparison in Render, so it
  // can't appear afterwards.
  countryCode.clear();
  ui->CountryCodeText->SetText("");
  ShowFlag(ui->FallbackFlag.Get());
  GetObject().SetActive(false);
}

void CountryFlagView::Render(const std::string& code, bool showCode) {
  if (code.empty()) return Clear();
  if (code == countryCode) return;
  countryCode = code;
  GetObject().SetActive(true);
  ui->CountryCodeText->SetText(code);
  ui->CountryCodeHolder->SetActive(showCode);
  ShowFlag(ui->FallbackFlag.Get());
  SpriteLoader->Request("country_flags/" + code)
      .Then(
          lifetime,
          [this, code](const std::shared_ptr<Sprite>& flag) {
            if (code == countryCode) ShowFlag(flag);
          },
          [](const std::exception& error) { Log::Exception(error); });
}

void CountryFlagView::ShowFlag(std::shared_ptr<Sprite> flag) { ui->FlagImage->SetSprite(std::move(flag)); }

}  // namespace Core::Views::Users
