/*
 * Loads the texts of a locale as a downloadable asset and puts this source ahead of the texts that
 * the babel already has.
 */
#include "assets/services/I18nBackend.h"

#include "engine/resources/Resources.h"
#include "engine/runtime/Runtime.h"
#include "framework/i18n/backends/ChainBackend.h"

namespace Assets::Services {

void I18nBackend::ChangeLocale(const Qel::I18n::Locale& locale) {
  // Ends an earlier load first, so that its late texts can't replace those of the new locale.
  change = std::make_unique<Lifetime>();
  const std::string name = "babel/" + locale.QelValue + ".json";
  if (!assets->IsAvailable(name)) return;
  assets->Request<TextAsset>(name).Then(
      *change, [this](const std::shared_ptr<TextAsset>& file) { SetDataFromJsonText(file->text); },
      [this](const std::exception&) { data.Clear(); });
}

void I18nBackend::Install(Qel::I18n::IBabel& babel, const std::shared_ptr<IAssetManager>& assets) {
  struct Installed {
    explicit Installed(Runtime&) {}
    bool yes = false;
  };
  bool& installed = Runtime::Current().System<Installed>().yes;
  // Setting the same locale again is what makes the installed backend read its file again.
  if (std::exchange(installed, true)) return babel.SetCurrentLocale(babel.CurrentLocale());
  using namespace Qel::I18n::Backends;
  // The order matters: the downloaded texts are asked before the existing backend.
  babel.SetBackend(std::make_shared<ChainBackend>(
      std::vector<std::shared_ptr<IBackend>>{std::make_shared<I18nBackend>(assets), babel.Backend()}));
}

}  // namespace Assets::Services
