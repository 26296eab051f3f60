/*
 * Loads the template of a screen, builds the screen from it and plays its fades. A visit runs
 * through `Prepare`, `In` and `Out`, and `view` is what they share: while it is null there is no
 * screen, and the fades have nothing to play. The steps hold the section by a shared pointer, so
 * it lives as long as they do, and it must itself be owned by one. If the setup or the start of
 * the fade-in fails, `TakeDown` removes the screen.
 */
#include "framework/sections/viewbased/ViewBasedSection.h"

#include "base/Errors.h"
#include "base/Log.h"
#include "base/TypeName.h"
#include "engine/inject/Context.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scene.h"
#include "framework/queues/Q.h"
#include "framework/sections/ISwitcher.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "framework/ui/EngineFactory.h"

namespace Qel::Sections {

std::shared_ptr<ISection> ISwitcher::MakeViewBased(std::string templatePath, const Class& viewClass) {
  return std::make_shared<ViewBased::ViewBasedSection>(std::move(templatePath), viewClass);
}

namespace ViewBased {

using Queues::Q;

namespace {

Lifetime& SceneLifetime() { return Scene::Current().SceneLifetime(); }

// Whether the context has set the view up. Errors during that are only logged, so this looks for their trace: the
// mediator of a screen listens to its fades once it is ready.
bool IsSetUp(SectionView& view) {
  // Comes first because a mediator whose `Init` has thrown destroys its object.
  if (view.GetObject().IsDying()) return false;
  if (view.Get<SectionMediator>()) return view.FadeInSignal.HasListeners();
  const Context* context = Context::Current();
  // True also for a view to which no mediator is bound, so that `Build` can throw its clearer
  // error. False if one is bound but missing, since its setup must have failed.
  return view.Get<Mediation::Mediator>() || !context || context->mediation.MediatorsOf(view).empty();
}

}  // namespace

ViewBasedSection::ViewBasedSection(std::string templatePath, const Class& viewClass)
    : templatePath(std::move(templatePath)), viewClass(viewClass) {
  if (!viewClass.Is<SectionView>())
    throw std::invalid_argument("A section needs the class of a section view");
}

Queues::Step ViewBasedSection::Prepare(const std::string& name, const Value& data) {
  return Q::Routine(SceneLifetime(),
                    [self = shared_from_this(), name, data] { return Load(self, name, data); });
}

// The parameters are values because a coroutine keeps its own copies of them. References could
// dangle once it is suspended at `co_await`.
Routine ViewBasedSection::Load(std::shared_ptr<ViewBasedSection> self, std::string name, Value data) {
  // Drops the screen of an earlier visit, so `HasScreen` stays false if the load fails.
  self->view = nullptr;
  if (const auto source = co_await Resources::Current().LoadAsync<Template>(self->templatePath)) {
    self->Build(source, name, data);
  } else {
    Log::Error("There is no screen \"" + self->templatePath + "\" for the section \"" + name + "\".");
  }
}

void ViewBasedSection::Build(const std::shared_ptr<Template>& source, const std::string& name,
                             const Value& data) {
  view = &static_cast<SectionView&>(UI::EngineFactory::Create(source, viewClass));
  view->GetObject().name = name;
  // Ends without throwing, as the error has already been logged.
  if (!IsSetUp(*view)) return TakeDown();
  try {
    auto* const mediator = view->Get<SectionMediator>();
    if (!mediator)
      throw InvalidOperationError("No SectionMediator is bound to " + TypeName(viewClass.Type()) + ".");
    mediator->Init(data);
  } catch (...) {
    // Without this a screen whose mediator never got its data would stay in the scene.
    TakeDown();
    throw;
  }
}

void ViewBasedSection::TakeDown() {
  if (view) view->GetObject().Destroy();
  view = nullptr;
}

Queues::Step ViewBasedSection::In() {
  const auto self = shared_from_this();
  // Runs when the step is played, not when `In` is called, because `view` may not have been built
  // by then.
  const auto fadeIn = [self] {
    try {
      return self->view ? self->view->FadeIn() : nullptr;
    } catch (...) {
      self->TakeDown();
      throw;
    }
  };
  return Q::Script(Q::Lazy(SceneLifetime(), fadeIn), Q::Delegation(SceneLifetime(), [self] {
                     // The catch above sees errors from creating the fade. A listener that throws
                     // at its start does so later, when the inner step runs, and shows only here.
                     if (self->view && self->view->IsBroken()) self->TakeDown();
                   }));
}

Queues::Step ViewBasedSection::Out() {
  const auto self = shared_from_this();
  return Q::Script(Q::Lazy(SceneLifetime(), [self] { return self->view ? self->view->FadeOut() : nullptr; }),
                   Q::Delegation(SceneLifetime(), [self] { self->TakeDown(); }));
}

}  // namespace ViewBased
}  // namespace Qel::Sections
