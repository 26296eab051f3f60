/*
 * Builds a pool that makes each decor from the mapping's prefab, as a child of its holder, and
 * gets rid of it by destroying the whole object.
 */
#pragma once

#include "engine/mediation/ViewMapping.h"
#include "engine/templates/Template.h"
#include "framework/particles/decors/Decor.h"
#include "framework/ui/ViewHelper.h"

namespace Qel::Particles::Decors {

struct DecorMapping : Mediation::ViewMapping {
  Field<Template> DecorPrefab{this, "DecorPrefab"};
  Field<Transform> DecorHolder{this, "DecorHolder"};
};

class DecorFactory {
 public:
  static std::shared_ptr<Pooling::Pool<Decor>> Build(DecorMapping& mapping) {
    const auto generate = [ui = Ref<DecorMapping>(&mapping)] {
      return Ref<Decor>(
          UI::ViewHelper::AddChild(&ui->DecorHolder->GetObject(), ui->DecorPrefab.Get()).Get<Decor>());
    };
    const auto clean = [](const Ref<Decor>& decor) {
      // The object that carries the decor goes, not just the component; an empty reference is
      // skipped.
      if (decor) UI::ViewHelper::Destroy(&decor->GetObject());
    };
    return std::make_shared<Pooling::Pool<Decor>>(generate, clean, 1);
  }
};

}  // namespace Qel::Particles::Decors
