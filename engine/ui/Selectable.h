#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

enum class LookState;

// Implemented by graphics that show the state of a control: the surface on its object, labels and icons on it.
class IControlLook {
 public:
  virtual ~IControlLook() = default;
  virtual void ShowState(LookState state) = 0;
};

// The common part of all controls: can be used or not, can be selected, and has a state that its look shows.
class Selectable : public Component,
                   public IPointerEnter,
                   public IPointerExit,
                   public IPointerDown,
                   public IPointerUp {
 public:
  // Its own switch. A control that can't be used neither clicks nor changes its value, but press and release
  // still reach the other handlers on its object.
  bool Interactable() const { return interactable; }
  void SetInteractable(bool value);
  // Together with the canvas groups above.
  bool IsUsable() const;

  // What the control looks like now. With every change `ShowState` is called on each `IControlLook` on its
  // object and below, down to the next control. A look that comes later asks here.
  LookState State() const { return state; }

  void Select();  // gives its object the keyboard
  bool IsSelected() const;

  // Overrides must call these.
  void OnEnable() override;
  void OnDisable() override;
  void OnPointerEnter(const PointerEvent& event) override;
  void OnPointerExit(const PointerEvent& event) override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;

 protected:
  void UpdateState();
  virtual LookState UsableState() const;  // the state of a control that isn't disabled
  virtual void OnSelected() { UpdateState(); }
  virtual void OnDeselected() { UpdateState(); }

 private:
  friend class CanvasGroup;
  friend class KeyboardFocus;

  LookState state{};
  bool interactable = true;
  bool isPressed = false;
  bool isHovered = false;
};
