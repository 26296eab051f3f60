#include "engine/render/CanvasRenderer.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "base/Matrix.h"
#include "engine/render/Atlas.h"
#include "engine/render/Backdrop.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/render/Mesh.h"
#include "engine/render/Pose.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clip.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Graphic.h"

namespace {

constexpr float NoticeableScale = 0.005f;  // by which a mesh may be enlarged before it is made anew

// One graphic as it stands in the draw list.
struct Item {
  const Graphic* graphic = nullptr;
  const Backdrop* backdrop = nullptr;  // the same, if it is one
  Mesh mesh;
  std::size_t firstVertex = 0;
  float alpha = 1;
  PointRect bounds;  // on the screen
};

std::uint32_t Faded(std::uint32_t color, std::uint32_t alpha) {
  if (alpha == 255) return color;
  auto channel = [&](int shift) { return ((color >> shift & 0xFF) * alpha + 127) / 255 << shift; };
  return channel(24) | channel(16) | channel(8) | channel(0);
}

// Points of the picture from the lower left corner.
struct Lens {
  Matrix view;
  Vector2 size;

  Vector2 PointOf(Vector3 worldPoint) const {
    const Vector3 seen = view.Point(worldPoint);
    return {(seen.x + 1) / 2 * size.x, (seen.y + 1) / 2 * size.y};
  }
};

template <class Places>
PointRect BoundsOf(const Places& points) {
  float left = points[0].x, right = left, bottom = points[0].y, top = bottom;
  for (const Vector2& point : points) {
    left = std::min(left, point.x), right = std::max(right, point.x);
    bottom = std::min(bottom, point.y), top = std::max(top, point.y);
  }
  const int x = static_cast<int>(std::floor(left)), y = static_cast<int>(std::floor(bottom));
  return {x, y, static_cast<int>(std::ceil(right)) - x, static_cast<int>(std::ceil(top)) - y};
}

}  // namespace

struct CanvasRenderer::Scene {
  explicit Scene(Runtime& runtime)
      : runtime(runtime),
        screen(runtime.System<Screen>()),
        order(runtime.System<DrawOrder>()),
        poses(runtime.System<Poses>()) {}

  // Brings the draw list up to date and draws what looks different now. Returns whether anything does.
  bool Draw() {
    Device* device = screen.GetDevice();
    if (!device) return false;
    const Vector2 size{static_cast<float>(screen.Width()), static_cast<float>(screen.Height())};
    if (!target || size != pictureSize) {
      target = std::make_unique<Target>(screen.Width(), screen.Height());
      pictureSize = size;
      usual = {Camera::UsualView(size), size};
      items.clear();
      version = 0;
    }
    const PointRect all{0, 0, screen.Width(), screen.Height()};
    PointRect damage;
    bool compose = order.ClipsChanged();
    const std::vector<DrawOrder::Entry>& entries = order.Entries();
    if (version != order.Version()) {
      List(entries);
      version = order.Version();
      compose = true;
    }
    blurred.swap(settling);
    blurred.clear();
    for (const int turn : settling) {
      if (turn < std::ssize(items) && !items[turn].graphic->Changes())
        Update(entries[turn], items[turn], Graphic::Shape, compose, damage);
    }
    for (const int turn : order.Changed()) {
      Update(entries[turn], items[turn], items[turn].graphic->Changes(), compose, damage);
    }
    if (compose) {
      Compose(entries);
      damage = all;
    }
    damage = damage.Intersect(all);
    if (damage.Empty()) return false;
    device->Draw(list, *target, damage, Color::Black);
    return true;
  }

  // Takes the meshes of graphics that stay over into the new order.
  void List(const std::vector<DrawOrder::Entry>& entries) {
    std::unordered_map<const Graphic*, Item*> known;
    for (Item& item : items) known.emplace(item.graphic, &item);
    std::vector<Item> next(entries.size());
    for (std::size_t i = 0; i < entries.size(); ++i) {
      const auto found = known.find(entries[i].graphic);
      if (found != known.end()) {
        next[i] = std::move(*found->second);
      } else {
        next[i].graphic = entries[i].graphic;
        next[i].backdrop = dynamic_cast<const Backdrop*>(entries[i].graphic);
        bool compose = true;
        PointRect everything;
        Update(entries[i], next[i], Graphic::Shape, compose, everything);
      }
    }
    items = std::move(next);
    blurred.clear();
  }

  void Update(const DrawOrder::Entry& entry, Item& item, std::uint8_t changes, bool& compose,
              PointRect& damage) {
    if (changes & Graphic::Shape) {
      const std::size_t vertices = item.mesh.vertices.size();
      const std::vector<Mesh::Part> parts = std::move(item.mesh.parts);
      const std::vector<std::uint32_t> indices = std::move(item.mesh.indices);
      item.mesh.Clear();
      item.mesh.atlas = &atlas;
      item.mesh.pointSize = PointSizeOf(entry);
      Guarded([&] { entry.graphic->Build(item.mesh, entry.graphic->GetTransform().LocalRect()); });
      if (item.mesh.vertices.size() != vertices || item.mesh.parts != parts || item.mesh.indices != indices)
        compose = true;
    }
    const float alpha = entry.group ? entry.group->TotalAlpha() : 1;
    // What can't be seen isn't in the list, and a backdrop stands in the calls below it.
    if ((alpha > 0) != (item.alpha > 0) || item.backdrop) compose = true;
    item.alpha = alpha;
    if (compose) return;
    damage = damage.Unite(item.bounds);
    Place(entry, item);
    damage = damage.Unite(item.bounds);
    list.Changed(item.firstVertex, item.mesh.vertices.size());
  }

  // Writes the item's vertices into the list, where they have their place already.
  void Place(const DrawOrder::Entry& entry, Item& item) {
    item.bounds = {};
    const Lens lens = LensOf(entry);
    Matrix world = entry.graphic->GetTransform().LocalToWorld();
    Matrix pose;
    if (poses.Find(entry.graphic->GetObject(), pose)) world = pose * world;
    if (item.mesh.isSharp) AlignToPoints(world, lens);
    const float scale = PointSizeOf(entry);
    if (std::abs(scale / item.mesh.pointSize - 1) > NoticeableScale)
      blurred.push_back(static_cast<int>(&item - items.data()));

    const auto alpha = static_cast<std::uint32_t>(std::clamp(item.alpha, 0.0f, 1.0f) * 255 + 0.5f);
    std::array<Vector2, 2> extent{Vector2{1e9f, 1e9f}, Vector2{-1e9f, -1e9f}};
    DrawList::Vertex* out = list.vertices.data() + item.firstVertex;
    for (const Mesh::Vertex& vertex : item.mesh.vertices) {
      *out++ = {world.Point(vertex.place), vertex.texel, Faded(vertex.color, alpha)};
      extent[0] = {std::min(extent[0].x, vertex.place.x), std::min(extent[0].y, vertex.place.y)};
      extent[1] = {std::max(extent[1].x, vertex.place.x), std::max(extent[1].y, vertex.place.y)};
    }
    if (item.mesh.vertices.empty()) return;
    const std::array<Vector2, 4> corners{
        lens.PointOf(world.Point(extent[0])), lens.PointOf(world.Point({extent[0].x, extent[1].y})),
        lens.PointOf(world.Point(extent[1])), lens.PointOf(world.Point({extent[1].x, extent[0].y}))};
    item.bounds = BoundsOf(corners);
  }

  // Text and pictures were drawn for whole points of the screen, so they begin on one unless they are turned.
  static void AlignToPoints(Matrix& world, const Lens& lens) {
    if (world.m[1] != 0 || world.m[4] != 0) return;
    const Vector3 origin = world.Point({});
    const Vector2 point = lens.PointOf(origin);
    const Vector2 off = Vector2{std::round(point.x), std::round(point.y)} - point;
    const Vector2 perUnit = lens.PointOf(origin + Vector3{1, 1}) - point;
    world.m[12] += off.x / perUnit.x;
    world.m[13] += off.y / perUnit.y;
  }

  // All items one after another; neighbours with the same texture and clip become one call.
  void Compose(const std::vector<DrawOrder::Entry>& entries) {
    list.vertices.clear();
    list.indices.clear();
    list.calls.clear();
    clips.clear();
    std::shared_ptr<Texture> page = atlas.AnyPage();
    const std::vector<Color> shades = Shades();
    for (std::size_t i = 0; i < items.size(); ++i) {
      Item& item = items[i];
      if (item.alpha <= 0 || item.mesh.Empty()) continue;
      const PointRect clip = ClipOf(entries[i]);
      if (clip.Empty()) continue;
      item.firstVertex = list.vertices.size();
      list.vertices.resize(list.vertices.size() + item.mesh.vertices.size());
      Place(entries[i], item);
      const Matrix& view = LensOf(entries[i]).view;
      for (std::size_t k = 0; k < item.mesh.parts.size(); ++k) {
        const Mesh::Part& part = item.mesh.parts[k];
        const std::size_t end =
            k + 1 < item.mesh.parts.size() ? item.mesh.parts[k + 1].firstIndex : item.mesh.indices.size();
        if (Atlas::IsPage(part.texture.get())) page = part.texture;
        const std::shared_ptr<Texture>& texture = part.texture ? part.texture : page;
        const auto first = static_cast<std::uint32_t>(list.indices.size());
        const bool goesOn = !list.calls.empty() && list.calls.back().texture == texture &&
                            list.calls.back().clip == clip && list.calls.back().view == view &&
                            list.calls.back().shade == shades[i];
        if (!goesOn) list.calls.push_back({texture, view, clip, shades[i], first, 0});
        for (std::size_t at = part.firstIndex; at < end; ++at) {
          list.indices.push_back(item.mesh.indices[at] + static_cast<std::uint32_t>(item.firstVertex));
        }
        list.calls.back().count += static_cast<std::uint32_t>(end - part.firstIndex);
      }
    }
    list.ChangedAll();
  }

  // What the backdrops in front of each item lay over it, multiplied by its opacity.
  std::vector<Color> Shades() const {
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

  PointRect ClipOf(const DrawOrder::Entry& entry) {
    const PointRect all{0, 0, screen.Width(), screen.Height()};
    if (!entry.clip) return all;
    const auto found = clips.find(entry.clip);
    if (found != clips.end()) return found->second;
    const Lens lens = LensOf(entry);
    PointRect visible = all;
    for (const Clip* clip = entry.clip; clip; clip = clip->Above()) {
      std::array<Vector2, 4> corners;
      const std::array<Vector3, 4> world = clip->GetTransform().WorldCorners();
      std::transform(world.begin(), world.end(), corners.begin(),
                     [&](Vector3 corner) { return lens.PointOf(corner); });
      visible = visible.Intersect(BoundsOf(corners));
    }
    return clips[entry.clip] = visible;
  }

  Lens LensOf(const DrawOrder::Entry& entry) const {
    const Camera* camera = entry.canvas ? entry.canvas->WorldCamera() : nullptr;
    return camera ? Lens{camera->View(pictureSize), pictureSize} : usual;
  }

  float PointSizeOf(const DrawOrder::Entry& entry) const {
    const Lens lens = LensOf(entry);
    const Matrix& world = entry.graphic->GetTransform().LocalToWorld();
    const Vector3 origin = world.Point({});
    const float across = (lens.PointOf(world.Point({1, 0})) - lens.PointOf(origin)).Length();
    const float up = (lens.PointOf(world.Point({0, 1})) - lens.PointOf(origin)).Length();
    const float points = std::max(across, up);  // a card that is being turned is narrow for a moment
    return points > 0.01f ? 1 / points : 1;
  }

  Runtime& runtime;
  Screen& screen;
  DrawOrder& order;
  Poses& poses;
  Atlas atlas;
  std::unique_ptr<Target> target;
  Vector2 pictureSize;
  Lens usual;
  std::vector<Item> items;  // as the entries of the drawing order
  std::uint64_t version = 0;
  std::vector<int> blurred;   // made for another size than they have now; made anew when they rest
  std::vector<int> settling;  // those of the frame before
  std::unordered_map<const Clip*, PointRect> clips;
  DrawList list;
  int pictures = 0;
  bool isNew = false;  // not shown in the window yet
};

CanvasRenderer::CanvasRenderer(Runtime& runtime) : scene(std::make_unique<Scene>(runtime)) {
  runtime.On(FrameStep::Draw, [this] {
    if (scene->Draw()) ++scene->pictures, scene->isNew = true;
  });
  runtime.On(FrameStep::Present, [this] {
    const bool wanted = std::exchange(scene->isNew, false) || scene->screen.LostPicture();
    if (wanted && scene->target) scene->screen.Show(*scene->target);
  });
}

CanvasRenderer::~CanvasRenderer() = default;

Pixels CanvasRenderer::TakePicture() {
  Device* device = scene->screen.GetDevice();
  return device && scene->target ? device->Read(*scene->target) : Pixels{};
}

int CanvasRenderer::PicturesDrawn() const { return scene->pictures; }
