#pragma once

#include <algorithm>
#include <vector>

#include "engine/runtime/Runtime.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"

// A component with a `Step` in one step of every frame, while it is active and enabled.
template <FrameStep When, class Base = Component>
class Stepped : public Base {
 public:
  virtual void Step(float seconds) = 0;

  // Overrides must call these.
  void OnEnable() override { All().push_back(this); }
  void OnDisable() override { std::ranges::replace(All(), this, nullptr); }

 private:
  struct List {
    explicit List(Runtime& runtime) {
      runtime.On(When, runtime.lifetime, [this, &runtime] {
        for (std::size_t i = 0; i < components.size(); ++i) {
          if (components[i]) Guarded([&] { components[i]->Step(runtime.clock.Delta()); });
        }
        std::erase(components, nullptr);
      });
    }
    std::vector<Stepped*> components;
  };
  std::vector<Stepped*>& All() {
    return this->GetObject().GetScene().runtime.template System<List>().components;
  }
};
