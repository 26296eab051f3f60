/*
 * Gives the saga's dialogs their common frame: a panel over a backdrop, moved by one PopupMotion.
 * A derived view must call InitDialog once before it is first shown. Clicks only dispatch the
 * close signal, and the mediator that listens decides whether to call Hide.
 */
#pragma once

#include "core/views/popups/PopupMotion.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/ui/UIHelper.h"

namespace Saga::Views {

struct DialogMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<CanvasGroup> Backdrop{this, "Backdrop"};
  Field<Button> BackdropButton{this, "BackdropButton"};
  Field<Button> CloseButton{this, "CloseButton"};
};

// Slides over the map from the right.
template <class Mapping>
class DialogView : public Qel::Mediation::Mapped<Mapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Show() { motion.Show(); }
  void Hide() {
    // The hook is handed to the motion as a callback, so derived views shouldn't clear their
    // content in Hide itself.
    motion.Hide([this] { OnHidden(); });
  }

 protected:
  // The close button and the backdrop share one signal. It is taken by reference and belongs to
  // the caller.
  void InitDialog(Signal<>& close) {
    motion.Init(*this->ui->Dialog, *this->ui->Backdrop);
    UIHelper::DetectClick(*this->ui->CloseButton, {this->lifetime, close});
    UIHelper::DetectClick(*this->ui->BackdropButton, {this->lifetime, close});
    // The dialog starts switched off, whatever state the scene was saved in.
    this->GetObject().SetActive(false);
  }
  virtual void OnHidden() {}

 private:
  Core::Views::Popups::PopupMotion motion{*this, Transition::FromRight};
};

}  // namespace Saga::Views
