#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/render/DrawList.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Ref.h"
#include "engine/ui/DrawOrder.h"

class Atlas;
class Backdrop;
class Camera;
class Poses;

// What one camera sees of the canvases, or the screen. Its draw list is kept up to date piece by piece: what didn't
// change is neither built nor placed again.
class DrawListBuilder {
 public:
  // Without a camera: everything that isn't seen by a camera with a target of its own.
  DrawListBuilder(Runtime& runtime, Atlas& atlas, const Camera* camera = nullptr);
  ~DrawListBuilder();

  // Returns the part of the picture that looks different now.
  PixelRect Update(Vector2 pictureSize);
  void Reset();  // the next update begins anew
  DrawList list;

 private:
  struct Item;
  // How a camera brings the world onto the picture.
  struct Projection {
    Ref<const Camera> camera;
    Matrix viewProjection;
    bool isOpen = false;  // it belongs to this painting and is switched on
    Vector2 size;
    Vector2 ToPixels(Vector3 worldPoint) const;
    PixelRect BoundsOf(const std::array<Vector3, 4>& corners) const;
    bool operator==(const Projection&) const = default;
  };
  using Entry = DrawOrder::Entry;

  void UpdateOrder(const std::vector<Entry>& entries);
  void UpdateItem(const Entry& entry, Item& item, std::uint8_t changes);
  std::size_t FirstVisible(const std::vector<Entry>& entries);
  DrawList::Occluder FindOccluder(const std::vector<Entry>& entries);
  Matrix WorldOf(const Entry& entry) const;  // as it is drawn
  void RebuildList(const std::vector<Entry>& entries);
  void WriteVertices(const Entry& entry, Item& item);
  void AppendItem(const Entry& entry, Item& item, const Color& tint, std::shared_ptr<Texture>& page);
  std::vector<Color> Tints() const;
  PixelRect ScissorOf(const Entry& entry);
  const Projection& ProjectionOf(const Entry& entry);
  Projection ProjectionFor(const Camera* camera) const;
  float PixelSizeOf(const Entry& entry);

  DrawOrder& order;
  Poses& poses;
  Atlas& atlas;
  const Camera* const camera;
  Vector2 pictureSize;
  std::uint64_t version = 0;
  std::vector<Item> items;              // as the entries of the drawing order
  std::vector<Projection> projections;  // of the cameras that are there
  std::unordered_map<const Clip*, PixelRect> scissors;
  std::size_t firstVisible = 0;  // the items before it are covered
  std::vector<int> blurred;      // made for another size than they have now; made anew when they rest

  // In one update.
  std::vector<int> dirty;
  bool needsRebuild = false;
  PixelRect damage;
};
