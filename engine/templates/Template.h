#pragma once

#include <memory>
#include <vector>

#include "base/Vector.h"
#include "engine/scene/Object.h"

// An object tree from a file (`resources/` + path + `.xml`), read once and copied at run time. It carries layout,
// mappings and small behaviours; a view is added to the copy by code. See Elements.h for what the files may hold.
class Template {
 public:
  struct Body;
  explicit Template(std::unique_ptr<const Body> body);
  ~Template();

  // A deep copy, at the scene's root or below `parent`, with the template's local placement, activity and name.
  // References inside the template point into the copy. What is active wakes inside the call, parents first. Throws if
  // `source` is null.
  static Object& Copy(const std::shared_ptr<Template>& source, Object* parent = nullptr);
  // The same for the several roots of a scene's file. All of them exist before the first one wakes.
  static std::vector<Object*> CopyAll(const std::shared_ptr<Template>& source, Object* parent = nullptr);

  Vector2 Size() const;  // of its root's rectangle, as authored

 private:
  std::unique_ptr<const Body> body;
};
