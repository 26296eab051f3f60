/*
 * Shows on a box at home either the time left for the current offer or the time until the next.
 * The mediator draws when the offer or its countdown changes; the view writes both labels and
 * lights the holder that fits. The view does no counting of its own, and a press goes to the
 * plugin, not to the controller.
 */
#pragma once

#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/ui/Button.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/ui/UIHelper.h"
#include "tournament/matchevent/IEntry.h"
#include "tournament/matchevent/MatchEventController.h"
#include "tournament/matchevent/MatchEventLocalizer.h"

// At home: how long the offer stands, or when the next one comes.
namespace MatchEvent::Views::WorldBox {

struct MatchEventWorldBoxMapping : Qel::Mediation::ViewMapping {
  Field<Object> CurrentEventHolder{this, "CurrentEventHolder"};
  Field<Object> NextEventHolder{this, "NextEventHolder"};
  Field<Label> CurrentCountdownLabel{this, "CurrentCountdownLabel"};
  Field<Label> NextCountdownLabel{this, "NextCountdownLabel"};
  Field<Button> MatchEventButton{this, "MatchEventButton"};
};

class MatchEventWorldBoxView
    : public Qel::Mediation::Mapped<MatchEventWorldBoxMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override {
    // Until real data comes, the box stands on the next event with 0 seconds.
    Render(false, 0);
    UIHelper::DetectClick(*ui->MatchEventButton, {lifetime, [this] { Plugin->OpenMatchEvent(); }});
  }
  // Both labels get the same seconds, but only one holder is lit, and isOpen decides what they
  // mean: with true and 90 the offer stands for 90 more seconds, with false and 90 the next one is
  // that far off.
  void Render(bool isOpen, int seconds) {
    ui->CurrentCountdownLabel->SetText(Localizer->CurrentCountdownText(seconds));
    ui->NextCountdownLabel->SetText(Localizer->NextCountdownText(seconds));
    ui->CurrentEventHolder->SetActive(isOpen);
    ui->NextEventHolder->SetActive(!isOpen);
  }

 private:
  Injected<Services::IPlugin> Plugin{this};
  Injected<Localizers::MatchEventLocalizer> Localizer{this};
};

class MatchEventWorldBoxMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override {
    // Both objects lead to one method because Render reads from both: from Info whether an offer
    // stands, from CountdownInfo the seconds.
    earlyListeners.Register(Controller->Info, this, &MatchEventWorldBoxMediator::Render)
        .Register(Controller->CountdownInfo, this, &MatchEventWorldBoxMediator::Render);
  }
  void Prepare() override {
    // The result is -1 when neither time is known, and the box then stays as Init left it; 0 is
    // still drawn.
    if (Controller->Info.CountdownSeconds() >= 0) Render();
  }
  void Render() {
    // An offer with 0 seconds left isn't valid any more, so the box turns to the next event at
    // that point.
    View->Render(Controller->Info.ContainsValidMatch(), Controller->CountdownInfo.Countdown());
  }

  Injected<MatchEventWorldBoxView> View{this};
  Injected<Controllers::MatchEventController> Controller{this};
};

}  // namespace MatchEvent::Views::WorldBox
