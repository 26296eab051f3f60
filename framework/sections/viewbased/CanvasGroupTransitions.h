#pragma once

#include "base/Vector.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/queues/IQueueable.h"

namespace Qel::Sections::ViewBased {

// The single effects that `Transition` combines; views use that. An effect changes nothing before its step is played.
struct CanvasGroupTransitions {
  using Step = Queues::Step;

  struct Fade {
    static constexpr float AlphaOut = 0, AlphaIn = 1;
    static Step In(CanvasGroup& group, float duration);
    static Step Out(CanvasGroup& group, float duration);
  };
  struct Pop {
    static constexpr Vector3 Hide{0.35f, 0.35f, 0.35f};  // scale
    static Step In(CanvasGroup& group, float duration);
    static Step Out(CanvasGroup& group, float duration);
  };
  // Slides an element from and to a place as far away as the parent is large, in that direction: (0, -1, 0) is below.
  struct Move {
    static Step In(CanvasGroup& group, Vector3 direction, float duration);
    static Step Out(CanvasGroup& group, Vector3 direction, float duration);
  };
  struct Flip {
    static Step In(CanvasGroup& group, float duration);
    static Step Out(CanvasGroup& group, float duration);
  };
  struct FlipLeft {
    static Step In(CanvasGroup& group, float duration);
    static Step Out(CanvasGroup& group, float duration);
  };
  struct HorizontalFlip {
    static Step In(CanvasGroup& group, float duration);
    static Step Out(CanvasGroup& group, float duration);
  };
};

}  // namespace Qel::Sections::ViewBased
