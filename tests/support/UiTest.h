#pragma once

#include <fstream>

#include "engine/templates/Template.h"
#include "engine/templates/TemplateReader.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/PressGuard.h"
#include "engine/ui/Reach.h"
#include "tests/support/EngineTest.h"

// A canvas that fills the screen, one unit for each pixel from the lower left corner, and a pointer.
class UiTest : public EngineTest {
 protected:
  Pointer& pointer = runtime.System<Pointer>();
  Keyboard& keyboard = runtime.System<Keyboard>();
  KeyboardFocus& focus = runtime.System<KeyboardFocus>();
  HitTest& hits = runtime.System<HitTest>();
  Reach& reach = runtime.System<Reach>();
  PressGuard& guard = runtime.System<PressGuard>();
  Object& canvas = MakeCanvas("Canvas");

  UiTest() { guard.reactionTime = 0; }  // so that a test may press what it has just made

  Object& MakeCanvas(std::string name) {
    Object& object = scene.Create(std::move(name));
    object.Add<Canvas>();
    return object;
  }

  // Places are counted from the parent's lower left corner.
  template <class... Components>
  Object& Make(std::string name, Rect place, Object& parent) {
    Object& object = scene.Create(std::move(name), &parent);
    Transform& transform = object.transform;
    transform.SetAnchors({0, 0}, {0, 0});
    transform.SetPivot({0, 0});
    transform.SetSizeDelta(place.Size());
    transform.SetAnchoredPosition(place.Corner());
    (object.Add<Components>(), ...);
    return object;
  }
  template <class... Components>
  Object& Make(std::string name, Rect place) {
    return Make<Components...>(std::move(name), place, canvas);
  }

  // A copy of what a template file with this text describes.
  Object& Open(std::string_view xml) {
    std::ofstream(data / "template.xml") << xml;
    const XmlFile file = XmlFile::Open(data / "template.xml");
    return Template::Copy(TemplateReader::Read(file, "template"), &canvas);
  }

  void Press(Vector2 point) { pointer.Press(point); }
  void Move(Vector2 point) { pointer.Move(point); }
  void Release(Vector2 point) { pointer.Release(point); }
  void Click(Vector2 point) {
    Press(point);
    Release(point);
  }
};
