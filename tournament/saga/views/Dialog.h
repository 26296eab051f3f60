#pragma once

#include "engine/mediation/ViewMapping.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/queues/Q.h"
#include "framework/sections/viewbased/CanvasGroupTransitions.h"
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
    Q::Parallel(Transitions::Move::In(*Ui().Dialog, Right, Seconds), Transitions::Fade::In(*Ui().Backdrop, Seconds))
        ->Play();
  }
  void Hide() {
    if (!std::exchange(isShown, false)) return;
    Q::Parallel(Transitions::Move::Out(*Ui().Dialog, Right, Seconds), Transitions::Fade::Out(*Ui().Backdrop, Seconds))
        ->Play(lifetime, [this] {
          if (isShown) return;  // again, meanwhile
          OnHidden();
          GetObject().SetActive(false);
        });
  }

 protected:
  Mapping& Ui() const { return *Get<Mapping>(); }
  void InitDialog(Signal<>& close) {
    Map(*Ui().CloseButton, close);
    Map(*Ui().BackdropButton, close);
    GetObject().SetActive(false);
  }
  void Map(Button& button, Signal<>& signal) {
    Qel::UI::UIHelper::DetectClick(button, {lifetime, [&signal] { signal.Dispatch(); }});
  }
  virtual void OnHidden() {}

 private:
  using Q = Qel::Queues::Q;
  using Transitions = Qel::Sections::ViewBased::CanvasGroupTransitions;
  static constexpr Vector3 Right{1, 0, 0};
  static constexpr float Seconds = 0.3f;
  bool isShown = false;
};

}  // namespace Saga::Views
