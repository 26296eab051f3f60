#pragma once

#include "core/views/popups/PopupMotion.h"
#include "engine/mediation/ViewMapping.h"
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
class DialogView : public Qel::Sections::ViewBased::SubSectionView {
 public:
  void Show() {
    if (std::exchange(isShown, true)) return;
    GetObject().SetActive(true);
    motion.Show();
  }
  void Hide() {
    if (!std::exchange(isShown, false)) return;
    motion.Hide([this] {
      OnHidden();
      GetObject().SetActive(false);
    });
  }

 protected:
  Mapping& Ui() const { return *Get<Mapping>(); }
  void InitDialog(Signal<>& close) {
    motion.Init(*Ui().Dialog, *Ui().Backdrop);
    Map(*Ui().CloseButton, close);
    Map(*Ui().BackdropButton, close);
    GetObject().SetActive(false);
  }
  void Map(Button& button, Signal<>& signal) {
    Qel::UI::UIHelper::DetectClick(button, {lifetime, [&signal] { signal.Dispatch(); }});
  }
  virtual void OnHidden() {}

 private:
  Core::Views::Popups::PopupMotion motion{*this, Core::Views::Popups::FromRight};
  bool isShown = false;
};

}  // namespace Saga::Views
