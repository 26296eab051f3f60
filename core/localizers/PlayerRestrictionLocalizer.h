/*
 * Puts the limits on who and what may play into words, behind an interface that others can inject.
 * The fixed texts come from `babel`, while numbers, transfer values and card kinds go through
 * `types`, so they read as they do elsewhere.
 */
#pragma once

#include "base/collections/List.h"
#include "core/localizers/ITypeLocalizer.h"
#include "core/models/Restriction.h"
#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"

namespace Core::Localizers {

class IPlayerRestrictionLocalizer {
 public:
  virtual ~IPlayerRestrictionLocalizer() = default;
  // A line for each restriction.
  virtual List<std::string> LocalizeRestrictions(const Models::Restriction& restriction) const = 0;
  // Doesn't depend on a restriction, so it also fits above the line for none.
  virtual std::string LocalizeTitle() const = 0;
};

class PlayerRestrictionLocalizer : public IPlayerRestrictionLocalizer, public Injectable {
 public:
  List<std::string> LocalizeRestrictions(const Models::Restriction& restriction) const override;
  std::string LocalizeTitle() const override { return babel->Get("restrictions.title"); }

 private:
  Injected<Qel::I18n::IBabel> babel{this};
  Injected<ITypeLocalizer> types{this};
};

}  // namespace Core::Localizers
