#pragma once

#include <memory>

#include "engine/animation/Tween.h"
#include "engine/mediation/Mapped.h"
#include "engine/templates/Field.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/PointerEvent.h"
#include "framework/async/ITiming.h"

namespace Core::Views::TransientWindows {

struct TransientPositionsMapping : Component {
  Field<Transform> FullSizeRect{this, "FullSizeRect"};  // pointer heights are measured in it
  Field<Transform> InMarkerRect{this, "InMarkerRect"};  // where the window rests
  // Where the window hides. It goes away when it is dragged as far as this rectangle is high.
  Field<Transform> OutMarkerRect{this, "OutMarkerRect"};
  Field<Transform> FixMarkerRect{this, "FixMarkerRect"};  // the window can't be dragged below this
};

struct TransientWindowMapping : Qel::Mediation::ViewMapping {
  Field<TransientPositionsMapping> PositionMapping{this, "PositionMapping"};
  Field<Transform> HitAreaTransform{this, "HitAreaTransform"};
  Field<CanvasGroup> HitAreaDialog{this, "HitAreaDialog"};
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<float> VisibleTime{this, "VisibleTime", 2.4f};
};

// A window that slides in from above, stays for a moment and slides back. The player can hold it, and throw it out.
class TransientUpperWindowView : public Qel::Mediation::Mapped<TransientWindowMapping>,
                                 public IPointerDown,
                                 public IPointerUp,
                                 public IPointerDrag {
 public:
  void Present();
  virtual void Close();  // also when the player throws it out

  void PostConstruct() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;

 protected:
  virtual void OnOut();     // the window has arrived
  virtual void Hiding();    // the window begins to leave
  virtual void OnHidden();  // the window has gone
  virtual float OutDuration() const { return TweenOutDuration; }

 private:
  static constexpr float MaxPointerY = 710;
  static constexpr float TweenInDuration = 0.4f, TweenOutDuration = 0.6f, TweenFastDuration = 0.05f;

  void Show(float seconds, std::function<void()> done);
  void Hide();
  void StartSlide(const Transform& to, float alpha, float seconds, std::function<void()> done);
  void SetInteractive(bool value);
  void MoveWith(const PointerEvent& event);
  bool IsFlicked() const;
  float PointerHeight(const PointerEvent& event) const;
  Transform& Dialog() const;

  Injected<Qel::Async::ITiming> Timing{this};
  std::shared_ptr<Qel::Async::IDeferred> timeout;
  Tween runningTween;
  Vector3 startPosition;
  float startPointerY = 0, pointerY = 0;
  // The latest frame in which the pointer has moved, and how fast upwards: a release brings no movement of its own.
  std::uint64_t movedInFrame = 0;
  float speed = 0;
  bool readyToDrag = false;
  bool isHeld = false;  // by a press on the window itself; a press on a button in it also sends drags
};

}  // namespace Core::Views::TransientWindows
