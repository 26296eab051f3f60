#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/templates/Elements.h"
#include "engine/templates/Template.h"

// A compiled template: everything that was text in the file has become a value or a position, so a copy looks
// nothing up.
struct Template::Body {
  // What one field gets.
  struct Filling {
    const FieldKind* kind;
    std::uint32_t offset;               // from the component or record that has the field
    int node = -1;                      // for what stands in the tree; -1 leaves the entry empty
    std::shared_ptr<const void> value;  // for values and assets
    std::vector<Filling> record;
  };
  struct Setting {
    const Elements::SettingInfo* info;
    std::ptrdiff_t owner;  // from the component to the class that has the setting
    int node = -1;
    std::shared_ptr<const void> value;
  };
  struct Part {
    const Class* type;
    std::vector<Filling> fillings;
    std::vector<Setting> settings;  // in the order in which they are made
  };
  struct Place {
    Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vector2 position, size;
    float depth = 0;
    Quaternion rotation;
    Vector3 scale{1, 1, 1};
  };
  struct Node {
    int parent;  // comes before its children; -1 for a root
    std::string name, tag;
    int layer = 0;
    bool active = true;
    Place place;
    std::vector<Part> parts;
  };

  std::vector<Node> nodes;
};

// Makes one copy of a template.
class TemplateCopy {
 public:
  TemplateCopy(const Template::Body& body, Scene& scene, Object* parent);
  std::vector<Object*> Make();  // the roots, awake

  static void Fill(void* owner, const Template::Body::Filling& filling, const std::vector<Object*>& objects);

 private:
  void Build(const Template::Body::Node& node);
  void Set(Component& component, const Template::Body::Setting& setting) const;

  const Template::Body& body;
  Scene& scene;
  Object* const parent;
  std::vector<Object*> objects;
  std::vector<std::unique_ptr<Object>> roots;  // until the scene owns them
};
