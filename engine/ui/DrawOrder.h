#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

class Canvas;
class CanvasGroup;
class Class;
class Clip;
class Graphic;
class Object;
class Runtime;
class Scene;

// Everything on the active canvases, from the back to the front. Pictures and hit tests both follow it, so
// what is seen above is also hit first.
class DrawOrder {
 public:
  explicit DrawOrder(Runtime& runtime);

  // A graphic with its outermost canvas, and the nearest group and clip at or above its object. Group and clip may be
  // null; each knows the next one above it.
  struct Entry {
    Graphic* graphic;
    Canvas* canvas;
    CanvasGroup* group;
    Clip* clip;
  };
  // The list stays the same until a graphic is added, removed or reordered. Then the version grows.
  const std::vector<Entry>& Entries();
  std::uint64_t Version();

  // Indices into `Entries` of the graphics that changed since the last drawn frame, without repeats.
  const std::vector<int>& Changed();
  // Whether any clip has moved in this frame.
  bool ClipsChanged() const { return clipsChanged; }

  // Grows with every change after which a resting pointer may be over another object.
  std::uint64_t HitVersion();

  // Graphics, canvases, groups and clips report their changes here.
  void Note(const Graphic& graphic, bool isFirstChange);
  void NoteOrder() { ++ownVersion; }
  void NoteHits() { ++hitVersion; }
  void NoteAlpha(const CanvasGroup& group);
  void NoteClip();

 private:
  struct Above;
  void Update();
  void Collect(Object& object, Above above);
  void Forget();

  Scene& scene;
  std::vector<Entry> entries;
  std::vector<int> orders;  // of the canvas that each entry belongs to
  std::vector<int> changed;
  std::unordered_map<const Class*, std::uint8_t> roles;  // what components of a class do here
  std::uint64_t treeVersion = 0;
  std::uint64_t ownVersion = 1;
  std::uint64_t seenOwnVersion = 0;
  std::uint64_t version = 0;
  std::uint64_t hitVersion = 0;
  bool clipsChanged = false;
};
