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
class Painting {
 public:
  // Without a camera: everything that isn't seen by a camera with a target of its own.
  Painting(Runtime& runtime, Atlas& atlas, const Camera* camera = nullptr);
  ~Painting();

  // Returns the part of the picture that looks different now.
  PointRect Update(Vector2 pictureSize);
  void Forget();  // the next update begins anew
  DrawList list;

 private:
  struct Item;
  // How a camera brings the world onto the picture.
  struct Lens {
    Ref<const Camera> camera;
    Matrix view;
    bool isOpen = false;  // it belongs to this painting and is switched on
    Vector2 size;
    Vector2 PointOf(Vector3 worldPoint) const;
    PointRect BoundsOf(const std::array<Vector3, 4>& corners) const;
    bool operator==(const Lens&) const = default;
  };
  using Entry = DrawOrder::Entry;

  void Arrange(const std::vector<Entry>& entries);
  void Refresh(const Entry& entry, Item& item, std::uint8_t changes);
  std::size_t FirstSeen(const std::vector<Entry>& entries);
  DrawList::Hidden FindHidden(const std::vector<Entry>& entries);
  Matrix WorldOf(const Entry& entry) const;  // as it is drawn
  void Compose(const std::vector<Entry>& entries);
  void Place(const Entry& entry, Item& item);
  void AddToList(const Entry& entry, Item& item, const Color& shade, std::shared_ptr<Texture>& page);
  std::vector<Color> Shades() const;
  PointRect ClipOf(const Entry& entry);
  const Lens& LensOf(const Entry& entry);
  Lens Look(const Camera* camera) const;
  float PointSizeOf(const Entry& entry);

  DrawOrder& order;
  Poses& poses;
  Atlas& atlas;
  const Camera* const camera;
  Vector2 pictureSize;
  std::uint64_t version = 0;
  std::vector<Item> items;   // as the entries of the drawing order
  std::vector<Lens> lenses;  // of the cameras that are there
  std::unordered_map<const Clip*, PointRect> clips;
  std::size_t firstSeen = 0;  // the items before it are covered
  std::vector<int> blurred;   // made for another size than they have now; made anew when they rest

  // In one update.
  std::vector<int> touched;
  bool composes = false;
  PointRect damage;
};
