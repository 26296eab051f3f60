/*
 * Makes object trees from a compiled template body. `CopyAll` checks its arguments and hands over
 * to a `TemplateCopy`, which builds the objects, fills their fields, makes their settings and at
 * last gives the roots to the scene. Nodes, objects, parts and components correspond by index
 * throughout.
 */
#include "engine/templates/Template.h"

#include "base/Errors.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/templates/TemplateBody.h"

Template::Template(std::unique_ptr<const Body> body) : body(std::move(body)) {}

// Defined here because `unique_ptr` needs the complete `Body` to delete it, and the header only
// declares that type.
Template::~Template() = default;

Vector2 Template::Size() const { return body->nodes.front().place.size; }

Object& Template::Copy(const std::shared_ptr<Template>& source, Object* parent) {
  return *CopyAll(source, parent).front();
}

std::vector<Object*> Template::CopyAll(const std::shared_ptr<Template>& source, Object* parent) {
  if (!source) throw MissingArgumentError("template");
  if (parent && parent->IsGone()) throw DestroyedObjectError("The object has been destroyed.");
  return TemplateCopy(*source->body, Scene::Current(), parent).Make();
}

TemplateCopy::TemplateCopy(const Template::Body& body, Scene& scene, Object* parent)
    : body(body), scene(scene), parent(parent) {}

std::vector<Object*> TemplateCopy::Make() {
  objects.reserve(body.nodes.size());
  // All objects must exist before any field is filled, as a field may refer to a node that comes
  // later in the list.
  for (const auto& node : body.nodes) Build(node);
  for (std::size_t i = 0; i < objects.size(); ++i) {
    const auto& parts = body.nodes[i].parts;
    for (std::size_t p = 0; p < parts.size(); ++p) {
      Component& component = *objects[i]->components[p];
      // Offsets count from the `FieldOwner` base, which need not lie at the component's own
      // address, so the cast has to come before the pointer turns into `void*`.
      for (const auto& filling : parts[p].fillings)
        Fill(static_cast<FieldOwner*>(&component), filling, objects);
      for (const auto& setting : parts[p].settings) Set(component, setting);
    }
  }
  std::vector<Object*> copies;
  // Until here `roots` owns the new objects, so an exception on the way doesn't leak them.
  for (auto& root : roots) copies.push_back(root.release());
  scene.Adopt(copies, parent);
  return copies;
}

void TemplateCopy::Build(const Template::Body::Node& node) {
  // Parents precede their children in `nodes`, so the object above is already in `objects`.
  Object* const above = node.parent < 0 ? nullptr : objects[node.parent];
  auto* const object = new Object(scene, node.name);
  objects.push_back(object);
  if (!above) roots.emplace_back(object);
  object->tag = node.tag;
  object->layer = node.layer;
  object->activeSelf = node.active;
  // Stays false while the fields are still empty; the copy wakes when the scene adopts it.
  object->activeInHierarchy = false;
  object->parent = above;
  if (above) above->children.push_back(object);

  Transform& transform = object->transform;
  transform.anchorMin = node.place.anchorMin;
  transform.anchorMax = node.place.anchorMax;
  transform.pivot = node.place.pivot;
  transform.anchoredPosition = node.place.position;
  transform.sizeDelta = node.place.size;
  transform.depth = node.place.depth;
  transform.rotation = node.place.rotation;
  transform.scale = node.place.scale;

  object->components.reserve(node.parts.size());
  for (const auto& part : node.parts) object->Attach(*part.type);
}

void TemplateCopy::Fill(void* owner, const Template::Body::Filling& filling,
                        const std::vector<Object*>& objects) {
  // For an array this appends an entry, which may move the earlier ones. Each entry is therefore
  // completed, with its inner records, before the next slot is taken.
  void* const slot = filling.kind->slot(static_cast<char*>(owner) + filling.offset);
  if (filling.node >= 0) filling.kind->bind(slot, *objects[filling.node]);
  if (filling.value) filling.kind->assign(slot, filling.value.get());
  for (const auto& inner : filling.record) Fill(slot, inner, objects);
}

void TemplateCopy::Set(Component& component, const Template::Body::Setting& setting) const {
  // A setting that refers to the tree gets the object itself, others get a pointer to the value
  // that was read.
  const void* const value = setting.node >= 0 ? objects[setting.node] : setting.value.get();
  Guarded([&] { setting.info->set(reinterpret_cast<char*>(&component) + setting.owner, value); });
}
