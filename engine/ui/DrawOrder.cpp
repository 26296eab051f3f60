/*
 * Walks the scene tree and lists the active graphics on canvases from back to front, each with its
 * nearest group and clip. The list is built lazily: the getters that need it call Update, which
 * does nothing while neither the tree nor the own version has changed. In between, graphics,
 * groups and clips report smaller changes, which are gathered until the capture step clears them.
 */
#include "engine/ui/DrawOrder.h"

#include <algorithm>
#include <numeric>

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clip.h"
#include "engine/ui/Graphic.h"

namespace {

enum Role : std::uint8_t { IsGraphic = 1, IsCanvas = 2, IsGroup = 4, IsClip = 8 };

std::uint8_t RolesOf(const Class& type) {
  return (type.Is<Graphic>() ? IsGraphic : 0) | (type.Is<Canvas>() ? IsCanvas : 0) |
         (type.Is<CanvasGroup>() ? IsGroup : 0) | (type.Is<Clip>() ? IsClip : 0);
}

}  // namespace

// What an object has above it.
struct DrawOrder::Above {
  Canvas* canvas = nullptr;
  CanvasGroup* group = nullptr;
  Clip* clip = nullptr;
  int order = 0;
};

DrawOrder::DrawOrder(Runtime& runtime) : scene(runtime.System<Scene>()) {
  runtime.On(FrameStep::Capture, runtime.lifetime, [this] { Forget(); });
}

const std::vector<DrawOrder::Entry>& DrawOrder::Entries() {
  Update();
  return entries;
}

std::uint64_t DrawOrder::Version() {
  Update();
  return version;
}

const std::vector<int>& DrawOrder::Changed() {
  Update();
  return changed;
}

std::uint64_t DrawOrder::HitVersion() { return hitVersion + ownVersion + scene.TreeVersion(); }

void DrawOrder::Update() {
  // The own versions start as 1 and 0, so the first call builds the list in any case.
  if (treeVersion == scene.TreeVersion() && seenOwnVersion == ownVersion) return;
  treeVersion = scene.TreeVersion();
  seenOwnVersion = ownVersion;
  ++version;
  entries.clear();
  orders.clear();
  changed.clear();
  for (Object* root : scene.Roots()) Collect(*root, {});

  // Sorting indices leaves `orders` as it was collected. Being stable, it keeps equal orders as
  // they follow in the hierarchy: orders 0, 5, 0 give the indices 0, 2, 1.
  if (!std::is_sorted(orders.begin(), orders.end())) {
    std::vector<int> indices(entries.size());
    std::iota(indices.begin(), indices.end(), 0);
    std::stable_sort(indices.begin(), indices.end(), [this](int a, int b) { return orders[a] < orders[b]; });
    std::vector<Entry> sorted(entries.size());
    std::transform(indices.begin(), indices.end(), sorted.begin(),
                   [this](int index) { return entries[index]; });
    entries = std::move(sorted);
  }
  for (int index = 0; index < static_cast<int>(entries.size()); ++index) {
    Graphic& graphic = *entries[index].graphic;
    // A graphic that was in the previous list carries the previous version. Any other has just
    // come into view, so its time starts anew.
    if (graphic.orderVersion != version - 1) graphic.seenSince = scene.runtime.clock.UnscaledTime();
    graphic.index = index;
    graphic.orderVersion = version;
    if (graphic.changes) changed.push_back(index);
    for (CanvasGroup* group = entries[index].group; group; group = group->above) {
      // An end of 0 means that no graphic of the group has been met yet, as Collect resets it.
      // Graphics at 2 and 5 give the range 2 to 6, end excluded.
      if (!group->endIndex) group->firstIndex = index;
      group->endIndex = index + 1;
    }
  }
}

// `above` is a copy, so what this object adds to it reaches its children but not its siblings.
void DrawOrder::Collect(Object& object, Above above) {
  if (!object.ActiveInHierarchy()) return;
  const std::size_t first = entries.size();
  for (const auto& owned : object.Components()) {
    Component* const component = owned.get();
    const auto found = roles.find(&component->GetClass());
    const std::uint8_t role =
        found != roles.end() ? found->second : roles[&component->GetClass()] = RolesOf(component->GetClass());
    if (!role || !component->IsActiveAndEnabled()) continue;
    if (role & IsGraphic) entries.push_back({static_cast<Graphic*>(component)});
    if (role & IsCanvas) {
      auto* canvas = static_cast<Canvas*>(component);
      // The first canvas on the way down stays the outermost one, unless a canvas in the world
      // takes over.
      if (!above.canvas || canvas->IsInWorld()) above.canvas = canvas;
      if (canvas->HasOrder()) above.order = canvas->SortingOrder();
    }
    if (role & IsGroup) {
      auto* group = static_cast<CanvasGroup*>(component);
      group->above = above.group;
      group->firstIndex = group->endIndex = 0;
      above.group = group;
    }
    if (role & IsClip) {
      auto* clip = static_cast<Clip*>(component);
      clip->above = above.clip;
      above.clip = clip;
    }
  }
  if (!above.canvas) entries.resize(first);  // without a canvas it isn't drawn
  // Filled in only after all components are seen, because a canvas, group or clip applies to a
  // graphic of the same object even if it comes later in the list.
  for (std::size_t i = first; i < entries.size(); ++i) {
    entries[i] = {entries[i].graphic, above.canvas, above.group, above.clip};
    orders.push_back(above.order);
  }
  for (Object* child : object.Children()) Collect(*child, above);
}

// Changed graphics that aren't in the order yet keep their marks until they are.
void DrawOrder::Note(const Graphic& graphic, bool isFirstChange) {
  ++hitVersion;
  if (isFirstChange && graphic.orderVersion == version) changed.push_back(graphic.index);
}

void DrawOrder::NoteAlpha(const CanvasGroup& group) {
  // While a screen is being built, each of its groups would otherwise cause the whole scene to be sorted again.
  if (treeVersion != scene.TreeVersion() || seenOwnVersion != ownVersion) {
    for (Graphic* graphic : group.GetObject().GetAllInChildren<Graphic>()) graphic->Note(Graphic::Alpha);
    return;
  }
  for (int index = group.firstIndex; index < group.endIndex; ++index) {
    // After sorting, the range may also hold graphics of other groups, so each one's chain is
    // searched for this group.
    const CanvasGroup* above = entries[index].group;
    while (above && above != &group) above = above->above;
    if (above) entries[index].graphic->Note(Graphic::Alpha);
  }
}

void DrawOrder::NoteClip() {
  clipsChanged = true;
  ++hitVersion;
}

void DrawOrder::Forget() {
  clipsChanged = false;
  // After a change of the tree the list may refer to destroyed graphics. The others keep their marks.
  if (treeVersion != scene.TreeVersion() || seenOwnVersion != ownVersion) return;
  for (int index : changed) entries[index].graphic->changes = 0;
  changed.clear();
}
