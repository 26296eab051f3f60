#pragma once

#include <memory>

#include "assets/services/IAssetManager.h"
#include "framework/i18n/IBabel.h"
#include "framework/i18n/backends/StaticBackend.h"

namespace Assets::Services {

// Reads texts from the asset "babel/<code>.json". They arrive a little after each change of the locale; until then, and
// for what the file leaves out, the program's own texts answer.
class I18nBackend : public Qel::I18n::Backends::StaticBackend {
 public:
  explicit I18nBackend(std::shared_ptr<IAssetManager> assets) : assets(std::move(assets)) {}
  void ChangeLocale(const Qel::I18n::Locale& locale) override;

  // Makes the babel ask such a backend first, before those that it has already. Only the first call in a process adds
  // one; later calls make it read its file again.
  static void Install(Qel::I18n::IBabel& babel, const std::shared_ptr<IAssetManager>& assets);

 private:
  const std::shared_ptr<IAssetManager> assets;  // of the first scene that called `Install`, which may be gone
  std::unique_ptr<Lifetime> change;             // ends the load of the texts at the next change of the locale
};

}  // namespace Assets::Services
