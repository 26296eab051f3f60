/*
 * Arranges changed layouts once per frame, or at once when asked. A layout enters the runtime's
 * `LayoutPass` when it marks itself, and the pass works through its list in rounds, deepest
 * objects first, until a round leaves nothing marked. The two classes share the flags `marked` and
 * `arranging`, which keep a layout from being listed twice or from marking itself by its own work.
 */
#include "engine/ui/Layout.h"

#include <algorithm>
#include <utility>

#include "base/Log.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

namespace {

int DepthOf(const Object& object) {
  int depth = 0;
  for (const Object* above = object.Parent(); above; above = above->Parent()) ++depth;
  return depth;
}

}  // namespace

void Layout::MarkChanged() {
  // A disabled layout may be turned away here, because `OnEnable` marks it again.
  if (marked || arranging || !IsActiveAndEnabled()) return;
  marked = true;
  GetObject().GetScene().runtime.System<LayoutPass>().Mark(*this);
}

void Layout::RebuildNow() { GetObject().GetScene().runtime.System<LayoutPass>().Run(); }

void Layout::MarkFor(Object& object) {
  for (Object* affected : {&object, object.Parent()}) {
    if (!affected) continue;
    for (Layout* layout : affected->GetAll<Layout>()) layout->MarkChanged();
  }
}

LayoutPass::LayoutPass(Runtime& runtime) {
  runtime.On(FrameStep::Layout, runtime.lifetime, [this] { Run(); });
}

void LayoutPass::Mark(Layout& layout) { marked.emplace_back(&layout); }

void LayoutPass::Run() {
  // One layout may mark others as changed. The limit stops two layouts that keep changing each other.
  for (int round = 0; !marked.empty(); ++round) {
    if (round == 20) {
      Log::Warning("The layout of \"" + marked.front()->GetObject().name + "\" does not settle.");
      // The rest stays marked and listed, so the next run goes on with it.
      break;
    }
    std::vector<std::pair<int, Ref<Layout>>> deepestFirst;
    // The list is emptied first, so marks made while arranging go to the next round. A layout
    // still waiting in this round keeps its flag and isn't added again.
    for (Ref<Layout>& layout : std::exchange(marked, {})) {
      if (layout) deepestFirst.emplace_back(DepthOf(layout->GetObject()), layout);
    }
    std::stable_sort(deepestFirst.begin(), deepestFirst.end(),
                     [](auto& a, auto& b) { return a.first > b.first; });
    for (auto& [depth, layout] : deepestFirst) {
      if (!layout) continue;
      // Cleared even if the layout is disabled by now, or it could never be marked again.
      layout->marked = false;
      if (!layout->IsActiveAndEnabled()) continue;
      layout->arranging = true;
      Guarded([&] { layout->Arrange(); });
      layout->arranging = false;
    }
  }
}
