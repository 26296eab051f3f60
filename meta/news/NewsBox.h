/*
 * Declares two pairs of view and mediator around the news summary, one for the badges and one for
 * the popover. A mediator takes the data from its injected controllers and hands it to its view's
 * `Render`, both on changes and in `Prepare`. The popover is an optional part of the box's
 * mapping, and the box's view adds the popover's view to it. The two pairs share no direct calls
 * for clicks; these pass through `NewsBoxSignals`.
 */
#pragma once

#include "core/localizers/ITypeLocalizer.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/i18n/IBabel.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"
#include "meta/news/IEntry.h"
#include "meta/news/INewsController.h"
#include "meta/onboarding/IOnboardingController.h"

// The badges that count unread articles, and the teaser of the newest.
namespace News::Views {

// Leads from the popover's buttons to the box's mediator: the popover's view gives these signals
// to its click listeners, and the mediator registers on them.
struct NewsBoxSignals {
  Signal<> OpenNews, MarkAllAsRead;
};

struct PopoverMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Button> CloseButton{this, "CloseButton"};
  Field<Button> OpenButton{this, "OpenButton"};
  Field<Label> DateLabel{this, "DateLabel"};
  Field<Label> TitleLabel{this, "TitleLabel"};
  Field<Label> MoreLabel{this, "MoreLabel"};
};
class PopoverView : public Qel::Mediation::Mapped<PopoverMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override;
  void Render(const Models::SummaryInfo* summary);  // hides without a summary, or without its teaser

 private:
  // Empty until `Init`, because it needs the mapped dialog. `Render` uses it without a check, so
  // `Init` has to come first.
  std::optional<Qel::UI::Animation::Pop> pop;
  Injected<NewsBoxSignals> Signals{this};
  Injected<Core::Localizers::ITypeLocalizer> Localizer{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};
class PopoverMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  // Draws what the models hold at this moment, since they may have been filled before any listener
  // was registered.
  void Prepare() override { Render(); }
  void Render();

  Injected<PopoverView> View{this};
  Injected<Controllers::INewsController> NewsController{this};
  Injected<Onboarding::Controllers::IOnboardingController> OnboardingController{this};
};

struct NewsBoxMapping : Qel::Mediation::ViewMapping {
  // Boxes and texts are lists, so one box can show its count in several places; `Render` treats
  // them all alike.
  Fields<Object> UnreadBoxes{this, "UnreadBoxes"};
  Fields<Label> UnreadTexts{this, "UnreadTexts"};
  // A box without a popover shows only its badges; `NewsBoxView::Init` then adds no view.
  Field<PopoverMapping> Popover{this, "Popover", Optional};
};
class NewsBoxView : public Qel::Mediation::Mapped<NewsBoxMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override;
  void Render(const Models::SummaryInfo& summary);

 private:
  Injected<Core::Localizers::ITypeLocalizer> Localizer{this};
};
class NewsBoxMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  void Prepare() override { Render(); }
  void Render() { View->Render(Controller->Info()); }

  Injected<NewsBoxView> View{this};
  Injected<Controllers::INewsController> Controller{this};
  Injected<NewsBoxSignals> Signals{this};
  Injected<IEntry> Entry{this};
};

}  // namespace News::Views
