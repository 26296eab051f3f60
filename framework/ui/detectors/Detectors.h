#pragma once

#include "base/signals/Signal.h"
#include "engine/scene/Component.h"
#include "engine/ui/ControlEvent.h"
#include "engine/ui/Keys.h"
#include "engine/ui/PointerEvent.h"

// Components that turn pointer events on an element into signals. `UIHelper` adds them where they are needed.
namespace Qel::UI::Detectors {

class ClickDetector : public Component, public IPointerClick, public IKeyboard {
 public:
  Signal<> ClickSignal;

  void OnPointerClick(const PointerEvent&) override { ClickSignal.Dispatch(); }
  void OnKey(const KeyEvent& event) override {
    if (event.key == Key::Return) ClickSignal.Dispatch();
  }
};

class PressDetector : public Component, public IPointerDown, public IPointerUp, public IKeyboard {
 public:
  Signal<bool> PressSignal;  // true when the press begins, false when it ends

  void OnPointerDown(const PointerEvent&) override { PressSignal.Dispatch(true); }
  void OnPointerUp(const PointerEvent&) override { PressSignal.Dispatch(false); }
  void OnKey(const KeyEvent& event) override {
    if (event.key != Key::Return) return;
    PressSignal.Dispatch(true);
    PressSignal.Dispatch(false);
  }
};

// Press and hold shows more of something, a quick tap acts. A press that began elsewhere explores whatever it comes
// across.
class ExploreDetector : public Component,
                        public IPointerDown,
                        public IPointerEnter,
                        public IPointerExit,
                        public IPointerClick,
                        public IKeyboard {
 public:
  Signal<bool> ExploreSignal;
  Signal<> ActionSignal;

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerEnter(const PointerEvent& event) override;
  void OnPointerExit(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;
  void OnKey(const KeyEvent& event) override {
    if (event.key == Key::Return) ActionSignal.Dispatch();
  }
  void OnDisable() override;

 private:
  void Begin();
  void Stop();

  double lastPress = 0;
  bool isExploring = false;
};

// Two clicks within 0.4 s on the button that lies on the same object.
class DoubleClickDetector : public Component, public IPointerClick, public IKeyboard {
 public:
  ControlEvent<> DoubleClicked;

  void OnPointerClick(const PointerEvent&) override { Click(); }
  void OnKey(const KeyEvent& event) override {
    if (event.key == Key::Return) Click();
  }

 private:
  void Click();
  int clicks = 0;
  double firstClickTime = 0;
};

}  // namespace Qel::UI::Detectors
