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

// Keeps the draw list of what one camera, or the screen, shows of the canvases. Only graphics that have changed are
// built and transformed again.
class DrawListBuilder {
 public:
  // Without a camera the list is the screen's. It leaves out what is seen by a camera with a render target.
  DrawListBuilder(Runtime& runtime, Atlas& atlas, const Camera* camera = nullptr);
  ~DrawListBuilder();

  // Brings `list` up to date and returns the part of the picture that has changed.
  PixelRect Update(Vector2 pictureSize);
  void Reset();  // the next update rebuilds everything
  DrawList list;

 private:
  struct Item;
  // How one camera projects the world onto the picture.
  struct Projection {
    Ref<const Camera> camera;
    Matrix viewProjection;
    bool isDrawn = false;  // whether the list shows what this camera sees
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
  Matrix WorldOf(const Entry& entry) const;  // including poses, which move only what is drawn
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
  std::vector<Item> items;              // one for each entry of the drawing order
  std::vector<Projection> projections;  // one for each camera that sees a canvas
  std::unordered_map<const Clip*, PixelRect> scissors;
  std::size_t firstVisible = 0;  // the items before it are covered completely
  std::vector<int> blurred;      // items whose mesh was built for another size; rebuilt once they stop moving

  // What the current update has found out: the items to build again, and the part of the picture to redraw.
  std::vector<int> dirty;
  bool needsRebuild = false;
  PixelRect damage;
};
