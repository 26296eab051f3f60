/*
 * Splits the box into a mapping that ties fields to names in the template, a view that writes to
 * those fields, and a mediator that brings the view its data.
 */
#pragma once

#include "core/views/users/UserLevelView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Slider.h"
#include "meta/xpprogress/IXpProgressController.h"
#include "meta/xpprogress/ProgressLocalizer.h"

namespace XpProgress::Views {

struct XpProgressBoxMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Users::UserLevelMapping> UserLevel{this, "UserLevel"};
  Field<Slider> ProgressBar{this, "ProgressBar"};
  Field<Object> ProgressHolder{this, "ProgressHolder"};
  Field<Object> CurrentXpHolder{this, "CurrentXpHolder"};
  Field<Label> CurrentXpText{this, "CurrentXpText"};
  // The least widths at which the bar and the text are worth showing. Render compares them with
  // the width of the holder, not with that of the bar or text itself.
  Field<float> minProgressBarWidthForActivation{this, "minProgressBarWidthForActivation", 100};
  Field<float> minXpTextAreaWidthForActivation{this, "minXpTextAreaWidthForActivation", 100};
};

// The player's level and how far the next one is. Where divisions count instead, his points.
class XpProgressBoxView : public Qel::Mediation::Mapped<XpProgressBoxMapping> {
 public:
  void PostConstruct() override;
  void Render(const XpProgressInfo& info);

 private:
  // Made in PostConstruct and used unchecked in Render, so Render must not come first.
  Ref<Core::Views::Users::UserLevelView> levelView;
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Services::IWorldResolver> WorldResolver{this};
  Injected<Localizers::IProgressLocalizer> Localizer{this};
};

// Listens from OnRegister until OnRemove. Its Render takes no argument, because it fetches the
// current record from the controller each time.
class XpProgressBoxMediator : public Qel::Mediation::Mediator {
  void OnRegister() override;
  void OnRemove() override { listeners.Clear(); }
  void Render();

  Listeners listeners;
  Injected<XpProgressBoxView> View{this};
  Injected<Controllers::IXpProgressController> XpProgressController{this};
};

}  // namespace XpProgress::Views
