#include "engine/render/DrawListBuilder.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <utility>

#include "engine/render/Atlas.h"
#include "engine/render/Backdrop.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Pose.h"
#include "engine/render/Texture.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clip.h"
#include "engine/ui/Graphic.h"

namespace {

constexpr float NoticeableScale = 0.005f;  // by how much a mesh may be scaled before it is rebuilt
constexpr float NoticeableInWorld = 0.2f;  // the same in the world, where nothing is aligned to pixels anyway
constexpr float Outgrown = 1.6f;         // in the world, a mesh scaled by more is rebuilt even while it moves
constexpr float FullRedrawShare = 0.6f;  // of the picture
constexpr float LeastOccluded = 0.15f;   // share of the picture that an occluder has to hide to be worth it
constexpr int MovedAtOnce = 16;          // graphics that leave discarded atlas pages in one frame
constexpr std::uint32_t PlainWhite = 0xFFFFFFFF;

std::uint32_t Faded(std::uint32_t color, std::uint32_t alpha) {
  if (alpha == 255) return color;
  auto channel = [&](int shift) { return ((color >> shift & 0xFF) * alpha + 127) / 255 << shift; };
  return channel(24) | channel(16) | channel(8) | channel(0);
}

// Whether its edges run at an angle to the pixels of the screen.
bool IsRotated(const DrawOrder::Entry& entry, const Matrix& world) {
  return entry.canvas->IsInWorld() || world.m[1] != 0 || world.m[4] != 0;
}

PixelRect BoundsOf(std::span<const Vector2> points) {
  float left = points[0].x, right = left, bottom = points[0].y, top = bottom;
  for (const Vector2& point : points) {
    left = std::min(left, point.x), right = std::max(right, point.x);
    bottom = std::min(bottom, point.y), top = std::max(top, point.y);
  }
  const int x = static_cast<int>(std::floor(left)), y = static_cast<int>(std::floor(bottom));
  return {x, y, static_cast<int>(std::ceil(right)) - x, static_cast<int>(std::ceil(top)) - y};
}

}  // namespace

// One graphic's part in the draw list.
struct DrawListBuilder::Item {
  Ref<const Graphic> graphic;
  const Backdrop* backdrop = nullptr;  // the graphic itself, if it is a backdrop
  Mesh mesh;
  std::size_t firstVertex = 0, lastPiece = 0;
  const Material* material = nullptr;
  std::uint32_t materialVersion = 0;
  float alpha = 0;
  bool isRotated = false;  // when the mesh was built
  PixelRect bounds;        // empty while it isn't in the list
};

Vector2 DrawListBuilder::Projection::ToPixels(Vector3 worldPoint) const {
  const Vector3 seen = viewProjection.Point(worldPoint);
  return {(seen.x + 1) / 2 * size.x, (seen.y + 1) / 2 * size.y};
}

PixelRect DrawListBuilder::Projection::BoundsOf(const std::array<Vector3, 4>& corners) const {
  constexpr float Nearest = 0.01f;
  std::array<Vector2, 4> points;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    // A corner behind the camera can't be projected, so the rectangle may cover all of the picture.
    const float depth =
        Dot(Vector3{viewProjection.m[3], viewProjection.m[7], viewProjection.m[11]}, corners[i]) +
        viewProjection.m[15];
    if (depth < Nearest) return {0, 0, static_cast<int>(size.x), static_cast<int>(size.y)};
    points[i] = ToPixels(corners[i]);
  }
  return ::BoundsOf(points);
}

DrawListBuilder::DrawListBuilder(Runtime& runtime, Atlas& atlas, const Camera* camera)
    : order(runtime.System<DrawOrder>()), poses(runtime.System<Poses>()), atlas(atlas), camera(camera) {}

DrawListBuilder::~DrawListBuilder() = default;

void DrawListBuilder::Reset() {
  items.clear();
  blurred.clear();
  projections.clear();
  pictureSize = {};
  version = 0;
}

PixelRect DrawListBuilder::Update(Vector2 size) {
  const PixelRect all{0, 0, static_cast<int>(size.x), static_cast<int>(size.y)};
  damage = {};
  dirty.clear();
  needsRebuild = order.ClipsChanged();
  const std::vector<Entry>& entries = order.Entries();
  const bool viewChanged =
      size != pictureSize ||
      std::any_of(projections.begin(), projections.end(), [this](const Projection& projection) {
        return projection != ProjectionFor(projection.camera.Get());
      });
  if (needsRebuild || viewChanged) damage = all;
  if (viewChanged) {
    pictureSize = size;
    projections.clear();
    needsRebuild = true;
  }
  if (version != order.Version()) UpdateOrder(entries);

  // Meshes that were scaled while they moved are rebuilt for their final size.
  for (const int index : std::exchange(blurred, {})) {
    if (viewChanged && entries[index].canvas->IsInWorld()) continue;  // the camera still moves
    const bool hasOutgrown = entries[index].canvas->IsInWorld() &&
                             items[index].mesh.pixelSize > Outgrown * PixelSizeOf(entries[index]);
    if (!items[index].graphic->Changes() || hasOutgrown)
      UpdateItem(entries[index], items[index], Graphic::Shape);
  }
  for (const int index : order.Changed())
    UpdateItem(entries[index], items[index], entries[index].graphic->Changes());
  for (std::size_t index = 0; index < items.size(); ++index) {
    const Material* material = entries[index].graphic->GetMaterial().get();
    if (material && std::exchange(items[index].materialVersion, material->Version()) != material->Version()) {
      damage = damage.Unite(items[index].bounds);
    }
  }
  // The atlas may have discarded pages, and a single letter that still uses one keeps it in memory. Such graphics are
  // rebuilt a few at a time, and only in frames that are drawn anyway.
  if (needsRebuild || !dirty.empty()) {
    const std::string generation = atlas.AnyPage()->name;
    const auto isDiscarded = [&](const Mesh::Part& part) {
      return Atlas::IsPage(part.texture.get()) && part.texture->name != generation;
    };
    int moved = 0;
    for (std::size_t index = 0; index < items.size() && moved < MovedAtOnce; ++index) {
      if (std::ranges::none_of(items[index].mesh.parts, isDiscarded)) continue;
      UpdateItem(entries[index], items[index], Graphic::Shape);
      ++moved;
    }
  }
  if (const std::size_t first = FirstVisible(entries); std::exchange(firstVisible, first) != first) {
    needsRebuild = true;
    damage = all;
  }
  if (needsRebuild) {
    RebuildList(entries);
  } else {
    for (const int index : dirty) WriteVertices(entries[index], items[index]);
  }
  if (needsRebuild || !dirty.empty()) list.occluder = FindOccluder(entries);
  for (const int index : dirty) damage = damage.Unite(items[index].backdrop ? all : items[index].bounds);
  damage = damage.Intersect(all);
  // Clearing the whole picture is so much faster than clearing a part that a full redraw pays when most of it has
  // changed.
  return damage.Area() > all.Area() * FullRedrawShare ? all : damage;
}

// Keeps the items whose graphics are still there. As long as these keep their order, only the areas of new and removed
// graphics have to be redrawn.
void DrawListBuilder::UpdateOrder(const std::vector<Entry>& entries) {
  std::unordered_map<const Graphic*, int> known;
  for (std::size_t i = 0; i < items.size(); ++i) known.emplace(items[i].graphic.Get(), static_cast<int>(i));
  std::vector<Item> next(entries.size());
  int last = -1;
  for (std::size_t i = 0; i < entries.size(); ++i) {
    const auto found = known.find(entries[i].graphic);
    if (found != known.end()) {
      next[i] = std::move(items[found->second]);
      items[found->second].bounds = {};
      if (found->second < last)
        damage = {0, 0, static_cast<int>(pictureSize.x), static_cast<int>(pictureSize.y)};
      last = std::max(last, found->second);
    } else {
      next[i].graphic = entries[i].graphic;
      next[i].backdrop = dynamic_cast<const Backdrop*>(entries[i].graphic);
      if (!entries[i].graphic->Changes()) dirty.push_back(static_cast<int>(i));
    }
  }
  for (const Item& gone : items) {
    damage = gone.backdrop ? PixelRect{0, 0, static_cast<int>(pictureSize.x), static_cast<int>(pictureSize.y)}
                           : damage.Unite(gone.bounds);
  }
  items = std::move(next);
  blurred.clear();
  projections.clear();
  version = order.Version();
  needsRebuild = true;
  for (const int index : std::exchange(dirty, {})) UpdateItem(entries[index], items[index], Graphic::Shape);
}

void DrawListBuilder::UpdateItem(const Entry& entry, Item& item, std::uint8_t changes) {
  if (camera && !ProjectionOf(entry).isDrawn) return;  // a card's camera sees nothing of the screen
  dirty.push_back(static_cast<int>(&item - items.data()));
  damage = damage.Unite(item.bounds);
  Mesh& mesh = item.mesh;
  const bool isNew = !mesh.atlas;  // a new graphic may be marked only as moved
  if (isNew || changes & Graphic::Shape) {
    const std::size_t vertices = mesh.vertices.size();
    const std::vector<Mesh::Part> parts = std::move(mesh.parts);
    const std::vector<std::uint32_t> indices = std::move(mesh.indices);
    mesh.Clear();
    mesh.atlas = &atlas;
    mesh.pixelSize = PixelSizeOf(entry);
    item.isRotated = IsRotated(entry, WorldOf(entry));
    Guarded([&] { entry.graphic->Build(mesh, entry.graphic->GetTransform().LocalRect()); });
    if (mesh.vertices.size() != vertices || mesh.parts != parts || mesh.indices != indices)
      needsRebuild = true;
  }
  if (std::exchange(item.material, entry.graphic->GetMaterial().get()) != item.material) needsRebuild = true;
  const float alpha = !ProjectionOf(entry).isDrawn ? 0 : entry.group ? entry.group->TotalAlpha() : 1;
  // Invisible items aren't in the list, and a backdrop tints the calls of everything below it, so both changes need a
  // new list.
  if ((alpha > 0) != (item.alpha > 0) || item.backdrop) needsRebuild = true;
  item.alpha = alpha;
}

// Index of the last item that covers the whole screen, so that nothing before it can be seen; 0 if there is none.
std::size_t DrawListBuilder::FirstVisible(const std::vector<Entry>& entries) {
  if (camera) return 0;
  const Vector2 far = pictureSize - Vector2{0.5f, 0.5f};
  const Vector2 corners[] = {{0.5f, 0.5f}, {far.x, 0.5f}, {0.5f, far.y}, far};
  for (std::size_t i = items.size(); i-- > 0;) {
    const Graphic& cover = *entries[i].graphic;
    const Rect solid = items[i].alpha < 1 || items[i].material || entries[i].clip ? Rect{} : cover.Solid();
    if (Matrix pose; solid.width <= 0 || poses.Find(cover.GetObject(), pose)) continue;
    const auto isCovered = [&](Vector2 corner) {
      const auto point = Ray::Through(corner, entries[i].canvas->WorldCamera()).Meet(cover.GetTransform());
      return point && solid.Contains(*point);
    };
    if (std::ranges::all_of(corners, isCovered)) return i;
  }
  return 0;
}

// Among the opaque surfaces that aren't rotated, the one that hides most: usually a dialog.
DrawList::Occluder DrawListBuilder::FindOccluder(const std::vector<Entry>& entries) {
  const float least = pictureSize.x * pictureSize.y * LeastOccluded;
  DrawList::Occluder best;
  float mostSpared = 0;
  for (std::size_t i = items.size(); i-- > 0;) {
    const Item& item = items[i];
    if (item.bounds.Area() < least || item.alpha < 1 || item.material) continue;
    const Rect solid = item.graphic->Solid();
    if (solid.width <= 0) continue;
    const Matrix world = WorldOf(entries[i]);
    const auto toPixels = [&](Vector2 corner) {
      return ProjectionOf(entries[i]).ToPixels(world.Point(corner));
    };
    std::array<Vector2, 4> corners;
    std::ranges::transform(Mesh::CornersOf(solid), corners.begin(), toPixels);
    const auto [lowLeft, highLeft, highRight, lowRight] = corners;
    const float askew = std::abs(lowLeft.x - highLeft.x) + std::abs(lowRight.x - highRight.x) +
                        std::abs(lowLeft.y - lowRight.y) + std::abs(highLeft.y - highRight.y);
    if (askew > 0.1f || entries[i].canvas->IsInWorld()) continue;
    // Its antialiased edge, one pixel wide when the mesh was built, isn't opaque.
    const int edge = 2 + static_cast<int>(item.mesh.pixelSize / PixelSizeOf(entries[i]));
    const auto [x, y, width, height] = BoundsOf(corners);
    const PixelRect rect =
        ScissorOf(entries[i]).Intersect({x + edge, y + edge, width - 2 * edge, height - 2 * edge});
    if (rect.Area() < least) continue;
    float spared = 0;
    for (std::size_t k = 0; k < item.lastPiece; ++k) spared += list.pieces[k].bounds->Intersect(rect).Area();
    if (spared <= mostSpared) continue;
    best = {rect, item.lastPiece};
    mostSpared = spared;
  }
  return best;
}

// Neighbouring items with the same state share a draw call.
void DrawListBuilder::RebuildList(const std::vector<Entry>& entries) {
  list.Clear();
  scissors.clear();
  std::shared_ptr<Texture> page = atlas.AnyPage();
  const std::vector<Color> tints = Tints();
  for (std::size_t i = 0; i < items.size(); ++i) {
    items[i].bounds = {};
    if (i >= firstVisible && items[i].alpha > 0 && !items[i].mesh.Empty())
      AppendItem(entries[i], items[i], tints[i], page);
  }
}

void DrawListBuilder::AppendItem(const Entry& entry, Item& item, const Color& tint,
                                 std::shared_ptr<Texture>& page) {
  const PixelRect scissor = ScissorOf(entry);
  if (scissor.Empty()) return;
  const Mesh& mesh = item.mesh;
  item.firstVertex = list.vertices.size();
  list.vertices.resize(list.vertices.size() + mesh.vertices.size());
  WriteVertices(entry, item);
  for (std::size_t k = 0; k < mesh.parts.size(); ++k) {
    const std::size_t from = mesh.parts[k].firstIndex;
    const std::size_t to = k + 1 < mesh.parts.size() ? mesh.parts[k + 1].firstIndex : mesh.indices.size();
    if (Atlas::IsPage(mesh.parts[k].texture.get())) page = mesh.parts[k].texture;
    DrawList::Call call{mesh.parts[k].texture ? mesh.parts[k].texture : page, entry.graphic->GetMaterial(),
                        ProjectionOf(entry).viewProjection, scissor, tint};
    call.firstPiece = item.lastPiece = list.pieces.size();
    list.pieces.push_back({static_cast<std::uint32_t>(list.indices.size()),
                           static_cast<std::uint32_t>(to - from), &item.bounds});
    for (std::size_t at = from; at < to; ++at) {
      const std::size_t vertex = mesh.indices[at] + item.firstVertex;
      list.indices.push_back(static_cast<std::uint32_t>(vertex));
      call.hasVertexColors |= list.vertices[vertex].color != PlainWhite;
    }
    if (list.calls.empty() || !call.CanBatchWith(list.calls.back())) list.calls.push_back(std::move(call));
  }
}

Matrix DrawListBuilder::WorldOf(const Entry& entry) const {
  const Matrix& world = entry.graphic->GetTransform().LocalToWorld();
  Matrix pose;
  return poses.Find(entry.graphic->GetObject(), pose) ? pose * world : world;
}

// Transforms the item's vertices into the list, where room is reserved for them.
void DrawListBuilder::WriteVertices(const Entry& entry, Item& item) {
  item.bounds = {};
  if (item.alpha <= 0 || item.mesh.vertices.empty() || &item < items.data() + firstVisible) return;
  if (entry.clip && ScissorOf(entry).Empty()) return;  // it is clipped away and has no room in the list
  const Projection& projection = ProjectionOf(entry);
  Matrix world = WorldOf(entry);
  const bool isRotated = IsRotated(entry, world);
  Vector2 slip;  // of the texture
  if (item.mesh.snapsToPixels && !isRotated) {
    // Text and pictures were rendered for whole pixels, so their origin moves to the nearest one. Rotated ones have
    // none. A picture inside an outline moves there alone, because the outline follows a surface.
    const Vector3 origin = world.Point({});
    const Vector2 point = projection.ToPixels(origin);
    const Vector2 perUnit = projection.ToPixels(origin + Vector3{1, 1}) - point;
    const Vector2 shift{(std::round(point.x) - point.x) / perUnit.x,
                        (std::round(point.y) - point.y) / perUnit.y};
    const Mesh::UvMap& clipped = item.mesh.clipped;
    if (clipped.right == Vector2{})
      world.m[12] += shift.x, world.m[13] += shift.y;
    else
      slip = clipped.right * (shift.x / world.m[0]) + clipped.up * (shift.y / world.m[5]);
  }
  if (isRotated != item.isRotated || std::abs(PixelSizeOf(entry) / item.mesh.pixelSize - 1) >
                                         (entry.canvas->IsInWorld() ? NoticeableInWorld : NoticeableScale)) {
    blurred.push_back(static_cast<int>(&item - items.data()));
  }
  const auto alpha = static_cast<std::uint32_t>(std::clamp(item.alpha, 0.0f, 1.0f) * 255 + 0.5f);
  Vector2 low = item.mesh.vertices.front().position, high = low;
  DrawList::Vertex* out = list.vertices.data() + item.firstVertex;
  for (const Mesh::Vertex& vertex : item.mesh.vertices) {
    *out++ = {world.Point(vertex.position), vertex.uv - slip, Faded(vertex.color, alpha)};
    low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
    high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
  }
  item.bounds = projection.BoundsOf(
      {world.Point(low), world.Point({low.x, high.y}), world.Point(high), world.Point({high.x, low.y})});
}

// For each item the colours of all backdrops in front of it, mixed and premultiplied by alpha.
std::vector<Color> DrawListBuilder::Tints() const {
  std::vector<Color> tints(items.size(), Color::Clear);
  Color tint = Color::Clear;
  for (std::size_t i = items.size(); i-- > 0;) {
    tints[i] = tint;
    if (!items[i].backdrop) continue;
    const Color own = items[i].backdrop->Tint();
    const float part = own.a * items[i].alpha * (1 - tint.a);
    tint = tint + Color{own.r * part, own.g * part, own.b * part, part};
  }
  return tints;
}

PixelRect DrawListBuilder::ScissorOf(const Entry& entry) {
  PixelRect visible{0, 0, static_cast<int>(pictureSize.x), static_cast<int>(pictureSize.y)};
  if (!entry.clip) return visible;
  const auto found = scissors.find(entry.clip);
  if (found != scissors.end()) return found->second;
  const Projection& projection = ProjectionOf(entry);
  for (const Clip* clip = entry.clip; clip; clip = clip->Above()) {
    visible = visible.Intersect(projection.BoundsOf(clip->GetTransform().WorldCorners()));
  }
  return scissors[entry.clip] = visible;
}

const DrawListBuilder::Projection& DrawListBuilder::ProjectionOf(const Entry& entry) {
  const Camera* seenBy = entry.canvas ? entry.canvas->WorldCamera() : nullptr;
  const auto found =
      std::find_if(projections.begin(), projections.end(),
                   [seenBy](const Projection& projection) { return projection.camera == seenBy; });
  return found != projections.end() ? *found : projections.emplace_back(ProjectionFor(seenBy));
}

DrawListBuilder::Projection DrawListBuilder::ProjectionFor(const Camera* at) const {
  if (!at) return {nullptr, Camera::DefaultViewProjection(pictureSize), !camera, pictureSize};
  const bool isDrawn = camera ? at == camera : at->IsActiveAndEnabled() && !at->target;
  return {at, at->ViewProjection(pictureSize), isDrawn, pictureSize};
}

// The size of a screen pixel in the graphic's local units.
float DrawListBuilder::PixelSizeOf(const Entry& entry) {
  const Projection& projection = ProjectionOf(entry);
  const Matrix& world = entry.graphic->GetTransform().LocalToWorld();
  const Vector2 origin = projection.ToPixels(world.Point({}));
  const float across = (projection.ToPixels(world.Point({1, 0})) - origin).Length();
  const float up = (projection.ToPixels(world.Point({0, 1})) - origin).Length();
  const float pixels = std::max(across, up);  // a card that is turning over is narrow for a moment
  return pixels > 0.01f ? 1 / pixels : 1;
}
