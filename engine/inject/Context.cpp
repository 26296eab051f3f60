#include "engine/inject/Context.h"

#include <utility>

#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

using Qel::Mediation::View;

namespace {

Context* current = nullptr;

void CollectChildrenFirst(const Object& object, std::vector<View*>& views) {
  for (const Object* child : object.Children()) CollectChildrenFirst(*child, views);
  for (View* view : object.GetAll<View>()) views.push_back(view);
}

}  // namespace

Context* Context::Current() { return current; }

Context::Context() {
  auto bind = [this]<class T>(T& part) {
    injector.Bind<T>().To(std::shared_ptr<T>(std::shared_ptr<void>(), &part));
  };
  bind(lifetime);
  bind(dispatcher);
  bind(injector);
  bind(commands);
  bind(mediation);
}

Context::~Context() { End(); }

void Context::Start() {
  current = this;
  MapBindings();
  dispatcher.Dispatch(ContextEvent::Start);
}

void Context::End() {
  lifetime.End();
  injector.End();
  if (current == this) current = nullptr;
}

// The code that added the view uses what came with the template at once, so that is set up first, children before
// parents. Its mediators come last, parents first: those of a screen's parts look for the screen's own above them.
void Context::Register(View& view) {
  if (view.registered) return;
  view.registered = true;
  std::vector<View*> parentsFirst, childrenFirst;
  if (view.added) {
    parentsFirst = view.GetObject().GetAllInChildren<View>(true);
    std::erase_if(parentsFirst, [](const View* other) { return other->registered; });
  }
  if (!parentsFirst.empty()) CollectChildrenFirst(view.GetObject(), childrenFirst);

  for (View* waiting : childrenFirst) {
    if (std::exchange(waiting->registered, true)) {
      std::erase(parentsFirst, waiting);
      continue;
    }
    // With what stands beside it, its mapping above all. By index: a set-up may add components.
    const auto& beside = waiting->GetObject().Components();
    for (std::size_t i = 0; i < beside.size(); ++i) beside[i]->WakeNow();
    SetUp(*waiting);
  }
  SetUp(view);
  AddMediators(view);
  for (View* waiting : parentsFirst) AddMediators(*waiting);
}

void Context::SetUp(View& view) {
  Guarded([&] {
    injector.Inject(view);
    view.ready = true;
  });
}

void Context::AddMediators(View& view) {
  if (!view.ready) return;
  for (const Class* type : mediation.MediatorsOf(view)) {
    Guarded([&] {
      auto* mediator = static_cast<Qel::Mediation::Mediator*>(view.GetObject().Add(*type));
      injector.Inject(*mediator, &view);
      view.mediators.push_back(mediator);
      mediator->OnRegister();
    });
  }
}
