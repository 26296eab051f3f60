/*
 * Picks one unopened collection from the configured list and shows its cover. The choice is made
 * once, in the mediator's Init, so an album opened later doesn't change the box until it is
 * initialised again.
 */
#pragma once

#include "cards/shared/views/BinderCovers.h"
#include "collection/binder/Controllers.h"
#include "core/controllers/RealtimeControllers.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Image.h"
#include "framework/sections/viewbased/SubSectionMediator.h"

// At home, the cover of an album that the player hasn't opened yet.
namespace VirtualBinder::Views::BinderBox {

struct BinderBoxMapping : Qel::Mediation::ViewMapping {
  Field<Shared::Views::Cover::BinderCovers> BinderCovers{this, "BinderCovers"};
  Field<Object> BinderCoverHolder{this, "BinderCoverHolder"};
  Field<Image> BinderCoverImage{this, "BinderCoverImage"};
};

class BinderBoxView
    : public Qel::Mediation::Mapped<BinderBoxMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override { Render(""); }
  void Render(const std::string& collection) {
    // The holder is hidden for a collection without a cover of its own, so no substitute image
    // appears here.
    ui->BinderCoverHolder->SetActive(ui->BinderCovers->HasFor(collection));
    ui->BinderCoverImage->SetSprite(ui->BinderCovers->GetFor(collection));
  }
};

class BinderBoxMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  // Shows the last collection whose album he hasn't opened. The first collection never counts as new.
  void Init() override {
    const auto& collections = GameConfigController->Config().relevant_card_collections();
    std::string candidate;
    // Runs to the end without stopping, so later collections win. Of A, B, C, D with only D
    // opened, the result is C; A is skipped by starting at 1. If all the others were opened, the
    // candidate stays empty.
    for (std::size_t i = 1; i < collections.size(); ++i)
      if (!BinderController->WasSelected(collections[i])) candidate = collections[i];
    View->Render(candidate);
  }

  Injected<Controllers::IBinderController> BinderController{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<BinderBoxView> View{this};
};

}  // namespace VirtualBinder::Views::BinderBox
