#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

enum class LookState;

// Implemented by what shows the state of a control: the surface on its object, labels and icons below it.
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
  // Its own switch. Switched off it neither clicks nor changes its value; press and release still reach the
  // other handlers on its object.
  bool Interactable() const { return usable; }
  void SetInteractable(bool value);
  // Its own switch and those of the canvas groups above.
  bool IsInteractable() const;

  // Shows that what the control started is still going on; it can't be used meanwhile.
  bool Busy() const { return busy; }
  void SetBusy(bool value);

  // What the control looks like now. Whenever this changes, `ShowState` is called on every `IControlLook` of
  // its object and below, down to the next control. A look that comes later asks here.
  LookState State() const { return state; }

  // Neighbours for moving the selection by keys. Unless set, they are the nearest ones on the same canvas.
  Selectable* Above() const;
  Selectable* Below() const;
  void SetNeighbours(Ref<Selectable> above, Ref<Selectable> below);

  void Select();  // makes its object the event system's selected one
  bool IsSelected() const;

  void OnEnable() override;
  void OnDisable() override;
  void OnPointerEnter(const PointerEvent& event) override;
  void OnPointerExit(const PointerEvent& event) override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;

 protected:
  // The state apart from disabled and busy; a toggle adds "on".
  virtual LookState UsableState() const;
  void UpdateState();

 private:
  friend class EventSystem;
  friend class CanvasGroup;
  virtual void OnSelected() { UpdateState(); }
  virtual void OnDeselected() { UpdateState(); }

  Ref<Selectable> above, below;
  LookState state{};
  bool usable = true;
  bool busy = false;
  bool pressed = false;
  bool hovered = false;
};
