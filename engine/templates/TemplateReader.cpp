/*
 * Compiles an XML element tree into the nodes, parts and fillings of a template body. A first pass
 * gathers a flat list of nodes, parents before children, and notes as claims what is to go into
 * the fields of components further up. Later passes read the object attributes, then those of the
 * parts, then settle the claims and check the required fields. `body->nodes` and `sources` share
 * their indices. Most mistakes are logged by `Complain` and reading goes on; an empty tree throws.
 * `ReadData` uses the same field readers to fill a data object without any tree.
 */
#include "engine/templates/TemplateReader.h"

#include <algorithm>
#include <cstring>
#include <span>
#include <utility>

#include "base/Log.h"
#include "base/TypeName.h"
#include "engine/resources/Resources.h"
#include "engine/templates/ObjectAttributes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"

namespace {

// Bounds the recursion of `GatherElement` and `GatherChildren`, embedded files and inner templates
// included.
constexpr int DeepestNesting = 100;

std::string Quoted(std::string_view text) { return '"' + std::string(text) + '"'; }

// `fits(nullptr)` asks whether the field takes any object at all, as one for an `Object` or
// `Transform` does. Otherwise one of the node's parts must be of a fitting class.
bool FitsNode(const FieldKind& kind, const Template::Body::Node& node) {
  return kind.fits(nullptr) || std::any_of(node.parts.begin(), node.parts.end(),
                                           [&](const auto& part) { return kind.fits(part.type); });
}

}  // namespace

std::shared_ptr<Template> TemplateReader::Read(const XmlFile& file, const std::string& path) {
  const std::string_view root = file.Root().name();
  if (root == "Data" || root == "Theme") return nullptr;
  TemplateReader reader(path);
  // The template counts as open itself, so that a `<Use>` of its own path is noticed.
  reader.open.push_back(path);
  return reader.ReadTree({&file, file.Root(), 0});
}

void TemplateReader::ReadData(const XmlFile& file, const FieldList& fields, FieldOwner& data) {
  TemplateReader reader(file.Name());
  // A data file has no nodes, hence the -1 and the empty list of objects. The fillings go straight
  // into `data` instead of being kept for copies.
  for (const Filling& filling : reader.ReadFields({&file, file.Root(), 0}, fields, "the data", -1))
    TemplateCopy::Fill(&data, filling, {});
}

void ReadData(const XmlFile& file, const FieldList& fields, FieldOwner& data) {
  TemplateReader::ReadData(file, fields, data);
}

std::shared_ptr<Template> TemplateReader::ReadTree(const Place& root) {
  // `Scene` is only a container: its children become roots with parent -1, and it gets no node
  // itself.
  if (std::strcmp(root.element.name(), "Scene") == 0) {
    GatherChildren(root, -1);
  } else {
    GatherElement(root, -1);
  }
  if (body->nodes.empty()) throw root.file->Error(root.element, "the template is empty");
  const int count = static_cast<int>(body->nodes.size());
  // This loop has to finish before the next one starts: a `name` attribute can still rename a node
  // here, and `ReadParts` finds elements by name. It also marks the attributes it reads as used,
  // so that `ReadPart` doesn't report them as unknown.
  for (int node = 0; node < count; ++node) ReadObject(node);
  for (int node = 0; node < count; ++node) ReadParts(node);
  // Claims come after the attributes, so array entries from attributes stand before claimed ones.
  // Only then is it known which required fields are still empty.
  for (const Claim& claim : claims) Fill(claim);
  for (int node = 0; node < count; ++node) {
    for (const Part& part : body->nodes[node].parts)
      CheckRequired(sources[node].place, part.type->Fields(), std::string(part.type->WrittenName()),
                    part.fillings);
  }
  return std::make_shared<Template>(std::move(body));
}

// --- The tree

void TemplateReader::GatherElement(const Place& place, int parent, const Place* use) {
  const std::string_view name = place.element.name();
  if (name == "Use") return GatherUse(place, parent);
  const Elements::Element* const recipe = name == "Object" ? nullptr : Elements::Find(name);
  if (!recipe && name != "Object") return Complain(place, "unknown element " + Quoted(name));
  if (depth >= DeepestNesting) return Complain(place, "too many elements in one another");

  const int node = static_cast<int>(body->nodes.size());
  body->nodes.push_back({parent});
  Source& source = sources.emplace_back(Source{place, {}, {}});
  // A later value replaces an earlier one of the same name, so the order of the calls below sets
  // the precedence: the recipe's defaults, then the element, then the `<Use>` that embeds it.
  // `where` is kept so that a complaint points to the place that gave the value.
  const auto add = [&](std::string_view attribute, std::string_view value, const Place& where) {
    const auto same = std::find_if(source.attributes.begin(), source.attributes.end(),
                                   [&](const Attribute& entry) { return entry.name == attribute; });
    if (same != source.attributes.end()) source.attributes.erase(same);
    source.attributes.push_back({attribute, value, where});
  };
  if (recipe) {
    for (const auto& [attribute, value] : recipe->defaults) add(attribute, value, place);
  }
  std::string_view field;
  for (const auto& attribute : place.element.attributes()) {
    if (std::strcmp(attribute.name(), "field") == 0) {
      field = attribute.value();
      claims.push_back({place, field, parent, node});
    } else {
      add(attribute.name(), attribute.value(), place);
    }
  }
  if (use) {
    for (const auto& attribute : use->element.attributes()) {
      if (std::strcmp(attribute.name(), "field") == 0) {
        field = attribute.value();
        // The claim carries the place of the `<Use>`, and with it the unit of the outer file, so
        // that `Fill` may look for the field there.
        claims.push_back({*use, field, parent, node});
      } else if (std::strcmp(attribute.name(), "path") != 0) {
        // The path names the file to embed and is no attribute of the element.
        add(attribute.name(), attribute.value(), *use);
      }
    }
  }
  // With `field="Icon Glow"` the node is called `Icon`, without a field it takes the element's
  // name. A `name` attribute replaces either in `ReadObject`.
  body->nodes[node].name = field.empty() ? name : Split(field, ' ').front();
  GatherParts(place, recipe, node);
  GatherChildren(place, node);
}

void TemplateReader::GatherParts(const Place& place, const Elements::Element* recipe, int node) {
  auto& parts = body->nodes[node].parts;
  if (recipe) {
    for (const Class* type : recipe->classes) parts.push_back({type, {}, {}});
  }
  for (Attribute& attribute : sources[node].attributes) {
    // `text="@title"` adds a part of the class `Elements::TextByKey` and turns the attribute into
    // `key="title"`, which `ReadPart` then offers to the parts like any other.
    if (attribute.value.starts_with("@")) {
      if (attribute.name != "text" && attribute.name != "hint") {
        Complain(attribute.place, Quoted(attribute.name) + " can't be given by the key of a text");
      } else if (const Class* const type = Class::Find(Elements::TextByKey)) {
        parts.push_back({type, {}, {}});
        attribute.name = "key";
        attribute.value.remove_prefix(1);
      }
    }
    if (attribute.name != "mapping") continue;
    // Set even if the class is unknown, so that the attribute isn't reported a second time in
    // `ReadPart`.
    attribute.used = true;
    if (const Class* const type = Class::Find(attribute.value)) {
      parts.push_back({type, {}, {}});
    } else {
      Complain(attribute.place, "unknown mapping " + Quoted(attribute.value));
    }
  }
  // These must follow the recipe's and mapping's parts: `ReadParts` takes everything before the
  // first of them as sharing the element's attributes.
  for (const pugi::xml_node child : place.element.children("Component"))
    GatherComponent({place.file, child, place.unit}, node);
  // Asked after the components are gathered, so that a button or toggle from a `<Component>`
  // counts too. A node with several controls still gets one sound part.
  const bool clicks = std::ranges::any_of(parts, [](const auto& part) {
    return part.type->template Is<Button>() || part.type->template Is<Toggle>();
  });
  if (const Class* const sound = clicks ? Class::Find(Elements::SoundOfControls) : nullptr)
    parts.push_back({sound, {}, {}});
}

void TemplateReader::GatherComponent(const Place& place, int node) {
  const char* const name = place.element.attribute("type").value();
  const Class* const type = Class::Find(name);
  if (!type) return Complain(place, "unknown component " + Quoted(name));
  auto& parts = body->nodes[node].parts;
  // The part's index is noted before the push, which ties the part to the element that holds its
  // attributes.
  sources[node].components.emplace_back(static_cast<int>(parts.size()), place);
  parts.push_back({type, {}, {}});
}

void TemplateReader::GatherChildren(const Place& place, int node) {
  ++depth;
  for (const pugi::xml_node child : place.element.children()) {
    const Place inner{place.file, child, place.unit};
    const std::string_view name = child.name();
    if (child.type() != pugi::node_element) {
      if (child.type() == pugi::node_pcdata) Complain(place, "text outside of an attribute");
    } else if (name == "Template") {
      GatherTemplate(inner, node);
    } else if (name == "Value") {
      // The search for this field starts at the node that contains the `<Value>`, whereas an
      // element's own `field` starts at its parent.
      claims.push_back({inner, child.attribute("field").value(), node});
    } else if (name != "Component") {
      GatherElement(inner, node);
    }
  }
  --depth;
}

void TemplateReader::GatherUse(const Place& place, int parent) {
  const std::string used = place.element.attribute("path").value();
  if (place.element.first_child())
    Complain(place, "<Use> takes attributes only; what is inside it is left out");
  // `open` holds the chain of templates being read, not all that were ever used. So `a` using `b`
  // using `a` is refused, while using `b` twice side by side is fine.
  if (std::find(open.begin(), open.end(), used) != open.end())
    return Complain(place, Quoted(used) + " would contain itself");
  const std::filesystem::path* const file = Resources::Current().FileOf(typeid(Template), used);
  if (!file) return Complain(place, "there is no template " + Quoted(used));
  try {
    // `embedded` keeps the file, because places and attributes go on referring to its XML after
    // this call.
    const XmlFile& inner = embedded.emplace_back(XmlFile::Open(*file));
    open.push_back(used);
    // A new unit number marks the border of the file; `Fill` doesn't look for fields across it.
    GatherElement({&inner, inner.Root(), ++units}, parent, &place);
    open.pop_back();
  } catch (const TemplateError& error) {
    Log::Error(error.what());
  }
}

void TemplateReader::GatherTemplate(const Place& place, int parent) {
  const pugi::xml_node content =
      place.element.find_child([](pugi::xml_node child) { return child.type() == pugi::node_element; });
  const char* const field = place.element.attribute("field").value();
  if (!content) return Complain(place, "the template is empty");
  // An inner template is compiled by its own reader into a separate body, and reaches the field as
  // the content of a claim. It takes over `open` and `depth`, so the checks against
  // self-containment and deep nesting still hold inside it.
  TemplateReader inner(path + "#" + field);
  inner.open = open;
  inner.depth = depth;
  try {
    claims.push_back({place, field, parent, -1, inner.ReadTree({place.file, content, 0})});
  } catch (const TemplateError& error) {
    Log::Error(error.what());
  }
}

// --- Attributes

void TemplateReader::ReadObject(int node) {
  // Going through the table on the outside makes its order count and not that of the file:
  // `margin` is read after `anchor` however the element writes them.
  for (const auto& [name, read] : ObjectAttributes) {
    for (Attribute& attribute : sources[node].attributes) {
      if (attribute.name != name) continue;
      attribute.used = true;
      try {
        read(body->nodes[node], attribute.value);
      } catch (const ValueError& error) {
        Complain(attribute.place, std::string(name) + " must be " + error.what());
      }
    }
  }
}

void TemplateReader::ReadParts(int node) {
  // The first parts share the attributes of the element, later ones have their own.
  const auto& own = sources[node].components;
  const int count = static_cast<int>(body->nodes[node].parts.size());
  // With three shared parts and then a `<Component>`, `own.front().first` is 3 and the element's
  // attributes reach parts 0 to 2.
  ReadPart(sources[node].attributes, node, 0, own.empty() ? count : own.front().first);
  for (const auto& [part, place] : own) {
    std::vector<Attribute> further;
    for (const auto& attribute : place.element.attributes()) {
      if (std::strcmp(attribute.name(), "type") != 0)
        further.push_back({attribute.name(), attribute.value(), place});
    }
    ReadPart(further, node, part, 1);
  }
}

void TemplateReader::ReadPart(std::vector<Attribute>& attributes, int node, int first, int count) {
  const auto parts = std::span(body->nodes[node].parts).subspan(first, count);
  for (const Attribute& attribute : attributes) {
    bool known = attribute.used;
    // The first part that knows the name takes the attribute, and later parts don't see it. Within
    // one part a field goes before a setting of the same name.
    for (auto part = parts.begin(); part != parts.end() && !known; ++part) {
      if (const Info* const field = part->type->Fields().Find(attribute.name)) {
        ReadField(attribute.place, *field, attribute.value, node, part->fillings);
        known = true;
      } else if (const auto* const setting = Elements::FindSetting(attribute.name, part->type->Sample())) {
        ReadSetting(attribute, *setting, node, *part);
        known = true;
      }
    }
    if (!known) Complain(attribute.place, "unknown attribute " + Quoted(attribute.name));
  }
  for (Part& part : parts) {
    // Stable, so settings of equal order are made in the order of their attributes.
    std::stable_sort(part.settings.begin(), part.settings.end(),
                     [](const auto& one, const auto& two) { return one.info->order < two.info->order; });
  }
}

void TemplateReader::ReadSetting(const Attribute& attribute, const Elements::SettingInfo& info, int node,
                                 Part& part) {
  const auto content = ReadContent(attribute.place, attribute.name, *info.kind, attribute.value, node);
  if (!content) return;
  const Component& sample = part.type->Sample();
  // Measured on the class's sample object. The distance is the same in every object of exactly
  // that class, so `TemplateCopy::Set` can add it to the address of a new component.
  const auto owner = static_cast<char*>(info.owner(sample)) - reinterpret_cast<const char*>(&sample);
  part.settings.push_back({&info, owner, content->node, content->value});
}

// A field that is written as an attribute. Entries of an array have semicolons between them.
void TemplateReader::ReadField(const Place& place, const Info& field, std::string_view text, int node,
                               std::vector<Filling>& into) {
  const FieldKind& kind = *field.kind;
  if (kind.source == FieldKind::Source::Record)
    return Complain(place, std::string(field.name) + " is filled with <Value>");
  // `a;b;c` becomes three fillings with the same offset, each of which appends one entry in the
  // copy. If one can't be read, those before it stay and the rest are skipped. For a single field
  // the text stays whole, semicolons included.
  for (const std::string_view entry : kind.many ? Split(text, ';') : std::vector{text}) {
    const auto content = ReadContent(place, field.name, kind, entry, node);
    if (!content) return;
    into.push_back({&kind, field.offset, content->node, content->value});
  }
}

std::optional<TemplateReader::Content> TemplateReader::ReadContent(const Place& place, std::string_view name,
                                                                   const FieldKind& kind,
                                                                   std::string_view text, int node) const {
  if (kind.source == FieldKind::Source::Tree) {
    // The name is resolved now, relative to `node`, and only the index is kept. That is why a copy
    // needs no lookup.
    const int found = FindNode(node, text);
    if (found >= 0 && FitsNode(kind, body->nodes[found])) return Content{found, nullptr};
    Complain(place, std::string(name) + " must name an element with " + TypeName(kind.type) + " below");
    return {};
  }
  try {
    return Content{-1, kind.read(text)};
  } catch (const ValueError& error) {
    Complain(place, std::string(name) + " must be " + error.what());
    return {};
  }
}

// --- Fields that elements fill

void TemplateReader::Fill(const Claim& claim) {
  for (const std::string_view name : Split(claim.names, ' ')) {
    bool found = false;
    // The nearest node upwards whose parts have the field wins, and in it the first such part. The
    // search ends there even if `FillField` then refuses the claim.
    for (int node = claim.from; node >= 0 && !found; node = body->nodes[node].parent) {
      if (sources[node].place.unit != claim.place.unit) break;
      for (Part& part : body->nodes[node].parts) {
        const Info* const field = part.type->Fields().Find(name);
        if (!field) continue;
        FillField(claim, *field, node, part.fillings);
        found = true;
        break;
      }
    }
    if (!found) Complain(claim.place, "no mapping above has a field " + Quoted(name));
  }
}

void TemplateReader::FillField(const Claim& claim, const Info& field, int node, std::vector<Filling>& into) {
  const FieldKind& kind = *field.kind;
  // Within one owner the offset identifies the field.
  const auto isSame = [&](const Filling& filling) { return filling.offset == field.offset; };
  if (!kind.many && std::any_of(into.begin(), into.end(), isSame))
    return Complain(claim.place, Quoted(field.name) + " is filled already");

  Filling filling{&kind, field.offset};
  if (claim.content) {
    if (kind.type != typeid(Template))
      return Complain(claim.place, Quoted(field.name) + " takes " + TypeName(kind.type) + ", not a template");
    // `Assign` copies a `shared_ptr<Template>` out of the value, so the value has to point to such
    // a pointer and not to the template itself.
    filling.value = std::make_shared<std::shared_ptr<Template>>(claim.content);
  } else if (claim.node >= 0) {
    if (kind.source != FieldKind::Source::Tree || !FitsNode(kind, body->nodes[claim.node]))
      return Complain(claim.place,
                      Quoted(field.name) + " takes " + TypeName(kind.type) + ", which this element is not");
    filling.node = claim.node;
  } else if (kind.source == FieldKind::Source::Record) {
    // `node` is the one whose component has the field, so references inside the record are
    // resolved from there and not from the `<Value>`.
    filling.record = ReadFields(claim.place, kind.fields(), Quoted(field.name), node);
  } else if (const auto value = claim.place.element.attribute("value")) {
    return ReadField(claim.place, field, value.value(), node, into);
  }
  // A `<Value>` without a `value` attribute also ends here for fields other than records. Its
  // filling is empty: an array still gains an entry, and the field counts as filled.
  into.push_back(std::move(filling));
}

// The fields of a record or data asset, from its attributes and further values.
std::vector<TemplateReader::Filling> TemplateReader::ReadFields(const Place& place, const FieldList& fields,
                                                                const std::string& owner, int node) {
  std::vector<Filling> fillings;
  const auto find = [&](const char* name) -> const Info* {
    const Info* const found = fields.Find(name);
    if (!found) Complain(place, owner + " has no field " + Quoted(name));
    return found;
  };
  for (const auto& attribute : place.element.attributes()) {
    // On a `<Value>` this names the record itself and isn't one of its fields.
    if (std::strcmp(attribute.name(), "field") == 0) continue;
    if (const Info* const field = find(attribute.name()))
      ReadField(place, *field, attribute.value(), node, fillings);
  }
  for (const pugi::xml_node value : place.element.children("Value")) {
    const Place inside{place.file, value, place.unit};
    // An inner `<Value>` goes through `FillField` and may come back here for a record within a
    // record, so each level checks its own required fields.
    if (const Info* const field = find(value.attribute("field").value()))
      FillField({inside, field->name, node}, *field, node, fillings);
  }
  CheckRequired(place, fields, owner, fillings);
  return fillings;
}

void TemplateReader::CheckRequired(const Place& place, const FieldList& fields, const std::string& owner,
                                   const std::vector<Filling>& fillings) const {
  for (const Info& field : fields.All()) {
    const auto isSame = [&](const Filling& filling) { return filling.offset == field.offset; };
    if (field.required && std::none_of(fillings.begin(), fillings.end(), isSame))
      Complain(place, owner + " needs " + Quoted(field.name));
  }
}

// By names joined with "/", as `Object::Find` does; "." is the element itself, ".." the one above it.
int TemplateReader::FindNode(int from, std::string_view names) const {
  if (names == ".") return from;
  if (names == "..") return body->nodes[from].parent;
  if (names.starts_with("../") && from > 0) return FindNode(body->nodes[from].parent, names.substr(3));
  // Children come after their parent in the list, so nothing before `from + 1` can match.
  for (int node = from + 1; node < static_cast<int>(body->nodes.size()); ++node) {
    if (body->nodes[node].parent != from) continue;
    const std::string& name = body->nodes[node].name;
    if (names == name) return node;
    // The character after the name must be a slash: `Row` matches the start of `Row/Icon`, but not
    // of `Rows/Icon`.
    if (!names.starts_with(name) || names.size() <= name.size() || names[name.size()] != '/') continue;
    // If the rest isn't found below this child, the loop goes on to siblings, so of two nodes
    // called `Row` the second is tried when the first has no `Icon`.
    if (const int found = FindNode(node, names.substr(name.size() + 1)); found >= 0) return found;
  }
  return -1;
}

void TemplateReader::Complain(const Place& place, const std::string& what) const {
  // The error is built for its message and not thrown, so one reading can report several mistakes.
  Log::Error(place.file->Error(place.element, what).what());
}
