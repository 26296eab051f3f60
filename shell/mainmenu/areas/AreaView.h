#pragma once

#include <string>

#include "engine/animation/Animator.h"
#include "engine/mediation/Mapped.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "framework/queues/IQueueable.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/suspending/ISuspender.h"
#include "framework/ui/UIHelper.h"
#include "shell/mainmenu/HomeSignals.h"

namespace MainMenu::Views {

struct AreaMapping : Qel::Mediation::ViewMapping {
  Field<Animator> AreaAnimator{this, "AreaAnimator", Optional};
};

// A part of the home screen that comes and goes on its own. Its animator has the states "In" and "Out" for the whole
// screen, and "Enter" and "Exit" for the area alone. Without an animator it appears and vanishes at once.
class AreaView : public Qel::Mediation::Mapped<AreaMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override {}

  void Show();                   // shows the area, then "In"
  void Hide() { Leave("Out"); }  // then it is gone, unless it has been called back
  // Shows the area; the step plays "Enter". Coming from a certain area, or going to one, may have a look of its own:
  // "Enter_From_Menu", "Exit_To_Menu".
  virtual Qel::Queues::Step Enter(const std::string& from = "");
  void Exit(const std::string& to = "") { Leave(to.empty() ? "Exit" : "Exit_To_" + to); }
  virtual Qel::Queues::Step GetInTransition() { return CrossFade("In"); }
  virtual Qel::Queues::Step GetOutTransition() { return CrossFade("Out"); }

  void SetShown(bool shown);

 protected:
  // Both skip what the template leaves out.
  void Map(const Field<Button>& button, const Qel::Signals::Listener<>& called) {
    if (button) UIHelper::DetectClick(*button, {lifetime, called});
  }
  template <class View, class Mapping>
  static void Add(const Field<Mapping>& part) {
    if (part) part->template AddView<View>();
  }

  Qel::Queues::Step CrossFade(const std::string& state, int layer = 0) const;

  Injected<HomeSignals> Signals{this};

 private:
  void Leave(const std::string& state);
  Qel::Queues::Step Animate(const std::string& state);  // while input is blocked
  Injected<Qel::Suspending::ISuspender> Suspender{this};
  bool isLeaving = false;
};

// The mediator of an area. Most only set up their view.
template <class MediatedView>
class AreaMediator : public Qel::Sections::ViewBased::SubSectionMediator {
 protected:
  Injected<MediatedView> View{this};
  Injected<HomeSignals> Signals{this};
};

}  // namespace MainMenu::Views
