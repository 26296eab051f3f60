#include "engine/render/Painting.h"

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

constexpr float NoticeableScale = 0.005f;  // by which a mesh may be enlarged before it is made anew
constexpr float NoticeableInWorld = 0.2f;  // where nothing lies on whole points anyway
constexpr float Outgrown = 1.6f;           // there, it is made anew without waiting for it to rest
constexpr float MostOfIt = 0.6f;
constexpr float WorthLeavingOut = 0.15f;  // of the picture
constexpr int MovedAtOnce = 16;           // graphics in a frame, from given-up pages of the atlas
constexpr std::uint32_t PlainWhite = 0xFFFFFFFF;

std::uint32_t Faded(std::uint32_t color, std::uint32_t alpha) {
  if (alpha == 255) return color;
  auto channel = [&](int shift) { return ((color >> shift & 0xFF) * alpha + 127) / 255 << shift; };
  return channel(24) | channel(16) | channel(8) | channel(0);
}

// Its sides don't run along the points of the screen.
bool IsTurned(const DrawOrder::Entry& entry, const Matrix& world) {
  return entry.canvas->IsInWorld() || world.m[1] != 0 || world.m[4] != 0;
}

PointRect BoundsOf(std::span<const Vector2> points) {
  float left = points[0].x, right = left, bottom = points[0].y, top = bottom;
  for (const Vector2& point : points) {
    left = std::min(left, point.x), right = std::max(right, point.x);
    bottom = std::min(bottom, point.y), top = std::max(top, point.y);
  }
  const int x = static_cast<int>(std::floor(left)), y = static_cast<int>(std::floor(bottom));
  return {x, y, static_cast<int>(std::ceil(right)) - x, static_cast<int>(std::ceil(top)) - y};
}

}  // namespace

// One graphic as it stands in the draw list.
struct Painting::Item {
  const Graphic* graphic = nullptr;
  const Backdrop* backdrop = nullptr;  // the same, if it is one
  Mesh mesh;
  std::size_t firstVertex = 0, lastPiece = 0;
  const Material* material = nullptr;
  std::uint32_t materialVersion = 0;
  float alpha = 0;
  bool isTurned = false;  // when the mesh was made
  PointRect bounds;       // empty while it isn't in the list
};

Vector2 Painting::Lens::PointOf(Vector3 worldPoint) const {
  const Vector3 seen = view.Point(worldPoint);
  return {(seen.x + 1) / 2 * size.x, (seen.y + 1) / 2 * size.y};
}

PointRect Painting::Lens::BoundsOf(const std::array<Vector3, 4>& corners) const {
  constexpr float Nearest = 0.01f;
  std::array<Vector2, 4> points;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    // What reaches behind the eye may be seen anywhere.
    const float depth = Dot(Vector3{view.m[3], view.m[7], view.m[11]}, corners[i]) + view.m[15];
    if (depth < Nearest) return {0, 0, static_cast<int>(size.x), static_cast<int>(size.y)};
    points[i] = PointOf(corners[i]);
  }
  return ::BoundsOf(points);
}

Painting::Painting(Runtime& runtime, Atlas& atlas, const Camera* camera)
    : order(runtime.System<DrawOrder>()), poses(runtime.System<Poses>()), atlas(atlas), camera(camera) {}

Painting::~Painting() = default;

void Painting::Forget() {
  items.clear();
  blurred.clear();
  lenses.clear();
  pictureSize = {};
  version = 0;
}

PointRect Painting::Update(Vector2 size) {
  const PointRect all{0, 0, static_cast<int>(size.x), static_cast<int>(size.y)};
  damage = {};
  touched.clear();
  composes = order.ClipsChanged();
  const std::vector<Entry>& entries = order.Entries();
  const bool lookElsewhere =
      size != pictureSize || std::any_of(lenses.begin(), lenses.end(), [this](const Lens& lens) {
        return lens != Look(lens.camera.Get());
      });
  if (composes || lookElsewhere) damage = all;
  if (lookElsewhere) {
    pictureSize = size;
    lenses.clear();
    composes = true;
  }
  if (version != order.Version()) Arrange(entries);

  // What has come to rest at another size is made anew for it.
  for (const int turn : std::exchange(blurred, {})) {
    if (lookElsewhere && entries[turn].canvas->IsInWorld()) continue;  // the camera is on its way
    const bool hasOutgrown = entries[turn].canvas->IsInWorld() &&
                             items[turn].mesh.pointSize > Outgrown * PointSizeOf(entries[turn]);
    if (!items[turn].graphic->Changes() || hasOutgrown) Refresh(entries[turn], items[turn], Graphic::Shape);
  }
  for (const int turn : order.Changed())
    Refresh(entries[turn], items[turn], entries[turn].graphic->Changes());
  for (std::size_t turn = 0; turn < items.size(); ++turn) {
    const Material* material = entries[turn].graphic->GetMaterial().get();
    if (material && std::exchange(items[turn].materialVersion, material->Version()) != material->Version()) {
      damage = damage.Unite(items[turn].bounds);
    }
  }
  // One letter that stays on the screen would keep its whole page alive. A picture at rest is left at rest.
  if (composes || !touched.empty()) {
    const std::string filling = atlas.AnyPage()->name;
    const auto isGivenUp = [&](const Mesh::Part& part) {
      return Atlas::IsPage(part.texture.get()) && part.texture->name != filling;
    };
    int moved = 0;
    for (std::size_t turn = 0; turn < items.size() && moved < MovedAtOnce; ++turn) {
      if (std::ranges::none_of(items[turn].mesh.parts, isGivenUp)) continue;
      Refresh(entries[turn], items[turn], Graphic::Shape);
      ++moved;
    }
  }
  if (const std::size_t first = FirstSeen(entries); std::exchange(firstSeen, first) != first) {
    composes = true;
    damage = all;
  }
  if (composes) {
    Compose(entries);
  } else {
    for (const int turn : touched) Place(entries[turn], items[turn]);
  }
  if (composes || !touched.empty()) list.hidden = FindHidden(entries);
  for (const int turn : touched) damage = damage.Unite(items[turn].backdrop ? all : items[turn].bounds);
  damage = damage.Intersect(all);
  // A whole picture is cleared so much faster that it pays when most of it is drawn anyway.
  return damage.Area() > all.Area() * MostOfIt ? all : damage;
}

// Takes over what is still there. As long as that keeps its turns, only what comes and goes looks different.
void Painting::Arrange(const std::vector<Entry>& entries) {
  std::unordered_map<const Graphic*, int> known;
  for (std::size_t i = 0; i < items.size(); ++i) known.emplace(items[i].graphic, static_cast<int>(i));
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
      if (!entries[i].graphic->Changes()) touched.push_back(static_cast<int>(i));
    }
  }
  for (const Item& gone : items) {
    damage = gone.backdrop ? PointRect{0, 0, static_cast<int>(pictureSize.x), static_cast<int>(pictureSize.y)}
                           : damage.Unite(gone.bounds);
  }
  items = std::move(next);
  blurred.clear();
  lenses.clear();
  version = order.Version();
  composes = true;
  for (const int turn : std::exchange(touched, {})) Refresh(entries[turn], items[turn], Graphic::Shape);
}

void Painting::Refresh(const Entry& entry, Item& item, std::uint8_t changes) {
  touched.push_back(static_cast<int>(&item - items.data()));
  damage = damage.Unite(item.bounds);
  Mesh& mesh = item.mesh;
  const bool isNew = !mesh.atlas;  // it may appear while it only moves
  if (isNew || changes & Graphic::Shape) {
    const std::size_t vertices = mesh.vertices.size();
    const std::vector<Mesh::Part> parts = std::move(mesh.parts);
    const std::vector<std::uint32_t> indices = std::move(mesh.indices);
    mesh.Clear();
    mesh.atlas = &atlas;
    mesh.pointSize = PointSizeOf(entry);
    item.isTurned = IsTurned(entry, WorldOf(entry));
    Guarded([&] { entry.graphic->Build(mesh, entry.graphic->GetTransform().LocalRect()); });
    if (mesh.vertices.size() != vertices || mesh.parts != parts || mesh.indices != indices) composes = true;
  }
  if (std::exchange(item.material, entry.graphic->GetMaterial().get()) != item.material) composes = true;
  const float alpha = !LensOf(entry).isOpen ? 0 : entry.group ? entry.group->TotalAlpha() : 1;
  // What can't be seen isn't in the list, and a backdrop stands in the calls below it.
  if ((alpha > 0) != (item.alpha > 0) || item.backdrop) composes = true;
  item.alpha = alpha;
}

// The last item that fills the screen without a gap, or the first of all.
std::size_t Painting::FirstSeen(const std::vector<Entry>& entries) {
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

// What lies under a large surface that is opaque and upright: a dialog, mostly. Of several, the one that spares most.
DrawList::Hidden Painting::FindHidden(const std::vector<Entry>& entries) {
  const float least = pictureSize.x * pictureSize.y * WorthLeavingOut;
  DrawList::Hidden best;
  float mostSpared = 0;
  for (std::size_t i = items.size(); i-- > 0;) {
    const Item& item = items[i];
    if (item.bounds.Area() < least || item.alpha < 1 || item.material) continue;
    const Rect solid = item.graphic->Solid();
    if (solid.width <= 0) continue;
    const Matrix world = WorldOf(entries[i]);
    const auto pointOf = [&](Vector2 corner) { return LensOf(entries[i]).PointOf(world.Point(corner)); };
    std::array<Vector2, 4> corners;
    std::ranges::transform(Mesh::CornersOf(solid), corners.begin(), pointOf);
    const auto [lowLeft, highLeft, highRight, lowRight] = corners;
    const float askew = std::abs(lowLeft.x - highLeft.x) + std::abs(lowRight.x - highRight.x) +
                        std::abs(lowLeft.y - lowRight.y) + std::abs(highLeft.y - highRight.y);
    if (askew > 0.1f || entries[i].canvas->IsInWorld()) continue;
    // Its smooth edge is as wide as a point was when the mesh was made.
    const int edge = 2 + static_cast<int>(item.mesh.pointSize / PointSizeOf(entries[i]));
    const auto [x, y, width, height] = BoundsOf(corners);
    const PointRect rect =
        ClipOf(entries[i]).Intersect({x + edge, y + edge, width - 2 * edge, height - 2 * edge});
    if (rect.Area() < least) continue;
    float spared = 0;
    for (std::size_t k = 0; k < item.lastPiece; ++k) spared += list.pieces[k].bounds->Intersect(rect).Area();
    if (spared <= mostSpared) continue;
    best = {rect, item.lastPiece};
    mostSpared = spared;
  }
  return best;
}

// All items one after another; neighbours that look alike to the device become one call.
void Painting::Compose(const std::vector<Entry>& entries) {
  list.Clear();
  clips.clear();
  std::shared_ptr<Texture> page = atlas.AnyPage();
  const std::vector<Color> shades = Shades();
  for (std::size_t i = 0; i < items.size(); ++i) {
    items[i].bounds = {};
    if (i >= firstSeen && items[i].alpha > 0 && !items[i].mesh.Empty())
      AddToList(entries[i], items[i], shades[i], page);
  }
}

void Painting::AddToList(const Entry& entry, Item& item, const Color& shade, std::shared_ptr<Texture>& page) {
  const PointRect clip = ClipOf(entry);
  if (clip.Empty()) return;
  const Mesh& mesh = item.mesh;
  item.firstVertex = list.vertices.size();
  list.vertices.resize(list.vertices.size() + mesh.vertices.size());
  Place(entry, item);
  for (std::size_t k = 0; k < mesh.parts.size(); ++k) {
    const std::size_t from = mesh.parts[k].firstIndex;
    const std::size_t to = k + 1 < mesh.parts.size() ? mesh.parts[k + 1].firstIndex : mesh.indices.size();
    if (Atlas::IsPage(mesh.parts[k].texture.get())) page = mesh.parts[k].texture;
    DrawList::Call call{mesh.parts[k].texture ? mesh.parts[k].texture : page, entry.graphic->GetMaterial(),
                        LensOf(entry).view, clip, shade};
    call.firstPiece = item.lastPiece = list.pieces.size();
    list.pieces.push_back({static_cast<std::uint32_t>(list.indices.size()),
                           static_cast<std::uint32_t>(to - from), &item.bounds});
    for (std::size_t at = from; at < to; ++at) {
      const std::size_t vertex = mesh.indices[at] + item.firstVertex;
      list.indices.push_back(static_cast<std::uint32_t>(vertex));
      call.isInked |= list.vertices[vertex].color != PlainWhite;
    }
    if (list.calls.empty() || !call.LooksLike(list.calls.back())) list.calls.push_back(std::move(call));
  }
}

Matrix Painting::WorldOf(const Entry& entry) const {
  const Matrix& world = entry.graphic->GetTransform().LocalToWorld();
  Matrix pose;
  return poses.Find(entry.graphic->GetObject(), pose) ? pose * world : world;
}

// Writes the item's vertices where they stand in the list.
void Painting::Place(const Entry& entry, Item& item) {
  item.bounds = {};
  if (item.alpha <= 0 || item.mesh.vertices.empty() || &item < items.data() + firstSeen) return;
  if (entry.clip && ClipOf(entry).Empty()) return;  // it has no vertices in the list
  const Lens& lens = LensOf(entry);
  Matrix world = WorldOf(entry);
  const bool isTurned = IsTurned(entry, world);
  if (item.mesh.isSharp && !isTurned) {
    // Text and pictures were made for whole points of the screen, so they begin on one unless they are turned.
    const Vector3 origin = world.Point({});
    const Vector2 point = lens.PointOf(origin);
    const Vector2 perUnit = lens.PointOf(origin + Vector3{1, 1}) - point;
    world.m[12] += (std::round(point.x) - point.x) / perUnit.x;
    world.m[13] += (std::round(point.y) - point.y) / perUnit.y;
  }
  if (isTurned != item.isTurned || std::abs(PointSizeOf(entry) / item.mesh.pointSize - 1) >
                                       (entry.canvas->IsInWorld() ? NoticeableInWorld : NoticeableScale)) {
    blurred.push_back(static_cast<int>(&item - items.data()));
  }
  const auto alpha = static_cast<std::uint32_t>(std::clamp(item.alpha, 0.0f, 1.0f) * 255 + 0.5f);
  Vector2 low = item.mesh.vertices.front().place, high = low;
  DrawList::Vertex* out = list.vertices.data() + item.firstVertex;
  for (const Mesh::Vertex& vertex : item.mesh.vertices) {
    *out++ = {world.Point(vertex.place), vertex.texel, Faded(vertex.color, alpha)};
    low = {std::min(low.x, vertex.place.x), std::min(low.y, vertex.place.y)};
    high = {std::max(high.x, vertex.place.x), std::max(high.y, vertex.place.y)};
  }
  item.bounds = lens.BoundsOf(
      {world.Point(low), world.Point({low.x, high.y}), world.Point(high), world.Point({high.x, low.y})});
}

// What the backdrops in front of each item lay over it, multiplied by its opacity.
std::vector<Color> Painting::Shades() const {
  std::vector<Color> shades(items.size(), Color::Clear);
  Color shade = Color::Clear;
  for (std::size_t i = items.size(); i-- > 0;) {
    shades[i] = shade;
    if (!items[i].backdrop) continue;
    const Color own = items[i].backdrop->Shade();
    const float part = own.a * items[i].alpha * (1 - shade.a);
    shade = shade + Color{own.r * part, own.g * part, own.b * part, part};
  }
  return shades;
}

PointRect Painting::ClipOf(const Entry& entry) {
  PointRect visible{0, 0, static_cast<int>(pictureSize.x), static_cast<int>(pictureSize.y)};
  if (!entry.clip) return visible;
  const auto found = clips.find(entry.clip);
  if (found != clips.end()) return found->second;
  const Lens& lens = LensOf(entry);
  for (const Clip* clip = entry.clip; clip; clip = clip->Above()) {
    visible = visible.Intersect(lens.BoundsOf(clip->GetTransform().WorldCorners()));
  }
  return clips[entry.clip] = visible;
}

const Painting::Lens& Painting::LensOf(const Entry& entry) {
  const Camera* seenBy = entry.canvas ? entry.canvas->WorldCamera() : nullptr;
  const auto found = std::find_if(lenses.begin(), lenses.end(),
                                  [seenBy](const Lens& lens) { return lens.camera == seenBy; });
  return found != lenses.end() ? *found : lenses.emplace_back(Look(seenBy));
}

Painting::Lens Painting::Look(const Camera* at) const {
  if (!at) return {nullptr, Camera::UsualView(pictureSize), !camera, pictureSize};
  const bool isOpen = camera ? at == camera : at->IsActiveAndEnabled() && !at->target;
  return {at, at->View(pictureSize), isOpen, pictureSize};
}

// Of the screen, in the graphic's own units.
float Painting::PointSizeOf(const Entry& entry) {
  const Lens& lens = LensOf(entry);
  const Matrix& world = entry.graphic->GetTransform().LocalToWorld();
  const Vector2 origin = lens.PointOf(world.Point({}));
  const float across = (lens.PointOf(world.Point({1, 0})) - origin).Length();
  const float up = (lens.PointOf(world.Point({0, 1})) - origin).Length();
  const float points = std::max(across, up);  // a card that is being turned is narrow for a moment
  return points > 0.01f ? 1 / points : 1;
}
