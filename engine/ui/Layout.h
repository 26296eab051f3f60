#pragma once

#include <vector>

#include "engine/scene/Component.h"

class Runtime;

// A component that sizes or places rectangles. It works in the frame's layout pass, and only when something that it
// goes by has changed.
class Layout : public Component {
 public:
  void MarkChanged();
  void RebuildNow();  // brings everything that is marked up to date at once

  // Marks the layouts that depend on this object's natural size: those on the object itself and on its parent.
  static void MarkFor(Object& object);

  // Overrides must call these.
  void OnEnable() override { MarkChanged(); }
  void OnResized() override { MarkChanged(); }

 protected:
  virtual void Arrange() = 0;

  // Writes a field that decides about sizes or places.
  template <class T>
  void Set(T& field, const T& value) {
    if (field == value) return;
    field = value;
    MarkFor(GetObject());
  }

 private:
  friend class LayoutPass;
  bool marked = false;
  bool arranging = false;
};

// The layouts to update before the next frame is drawn. Inner ones come first, because the size of an outer one may
// depend on them.
class LayoutPass {
 public:
  explicit LayoutPass(Runtime& runtime);
  void Mark(Layout& layout);
  void Run();

 private:
  std::vector<Ref<Layout>> marked;
};
