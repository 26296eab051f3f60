#include "shell/spare/Spinner.h"

#include <algorithm>
#include <cmath>

#include "engine/runtime/Runtime.h"

namespace {

constexpr double Cycle = 2, SegmentLength = 0.1;
constexpr int LastSegment = 19;

double Now() { return Runtime::Current().clock.RealTime(); }

// The piece that grows in this segment of the animation. It stays large for the next one, and then shrinks.
int GrowingPiece(int segment) { return segment >= 3 && segment <= 14 ? (segment + 3) % 8 : -1; }

}  // namespace

void ContinousRotation::Update() {
  constexpr float DegreesPerSecond = -180;
  GetTransform().SetLocalEulerAngles({0, 0, static_cast<float>(std::fmod(Now(), Cycle)) * DegreesPerSecond});
}

void PopKringlerPieces::Start() {
  if (Pieces.Count() > 0) initScale = Pieces[0]->LocalScale().x;
}

void PopKringlerPieces::Update() {
  const double now = Now();
  const int segment = std::min(static_cast<int>(std::fmod(now, Cycle) / SegmentLength), LastSegment);
  const float growth = static_cast<float>(std::fmod(now, SegmentLength) * 5);  // up to a half
  for (int i = 0; i < Pieces.Count(); ++i) {
    float scale = initScale;
    if (i == GrowingPiece(segment)) scale *= 1 + growth;
    if (i == GrowingPiece(segment - 1)) scale *= 1.5f;
    if (i == GrowingPiece(segment - 2)) scale *= 1.5f - growth;
    if (Pieces[i]) Pieces[i]->SetLocalScale({scale, scale, scale});
  }
}
