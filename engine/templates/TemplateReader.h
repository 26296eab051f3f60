#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/resources/XmlFile.h"
#include "engine/templates/TemplateBody.h"

// Compiles the XML of a template: first the tree, then the attributes, which may name elements of the tree, and last
// what elements put into fields. What is wrong is logged with its place and left out; the rest counts.
class TemplateReader {
 public:
  // The template in a file, or none when the file is of another kind. Throws a `TemplateError` when nothing is left.
  static std::shared_ptr<Template> Read(const XmlFile& file, const std::string& path);
  static void ReadData(const XmlFile& file, const FieldList& fields, FieldOwner& data);

 private:
  using Filling = Template::Body::Filling;
  using Node = Template::Body::Node;
  using Part = Template::Body::Part;
  using Info = FieldList::Info;

  // An element with the file that it stands in. Each `<Use>` of a file is a unit of its own: its elements
  // fill only the fields of its own mappings.
  struct Place {
    const XmlFile* file;
    pugi::xml_node element;
    int unit;
  };
  struct Attribute {
    std::string_view name, value;
    Place place;
    bool used = false;
  };
  // What the file says about one node or part, by the same index as in the body.
  struct Source {
    Place place;
    std::vector<Attribute> attributes;              // of the element and its mapping
    std::vector<std::pair<int, Place>> components;  // further parts with attributes of their own
  };
  // Something that wants to be put into fields of a mapping above.
  struct Claim {
    Place place;
    std::string_view names;
    int from;                           // the node at which the search begins
    int node = -1;                      // set if it is an element
    std::shared_ptr<Template> content;  // set if it is a template; otherwise it is a value
  };

  // What an attribute gives to a field or setting: an element by its node, or a value.
  struct Content {
    int node;
    std::shared_ptr<const void> value;
  };

  explicit TemplateReader(std::string path) : path(std::move(path)) {}
  std::shared_ptr<Template> ReadTree(const Place& root);

  void GatherElement(const Place& place, int parent, const Place* use = nullptr);
  void GatherUse(const Place& place, int parent);
  void GatherChildren(const Place& place, int node);
  void GatherTemplate(const Place& place, int parent);
  void GatherComponent(const Place& place, int node);
  void GatherParts(const Place& place, const Elements::Element* recipe, int node);

  void ReadObject(int node);
  void ReadParts(int node);
  void ReadPart(std::vector<Attribute>& attributes, int node, int first, int count);
  void ReadField(const Place& place, const Info& field, std::string_view text, int node,
                 std::vector<Filling>& into);
  std::optional<Content> ReadContent(const Place& place, std::string_view name, const FieldKind& kind,
                                     std::string_view text, int node) const;
  std::vector<Filling> ReadFields(const Place& place, const FieldList& fields, const std::string& owner,
                                  int node);
  void ReadSetting(const Attribute& attribute, const Elements::SettingInfo& info, int node, Part& part);

  void Fill(const Claim& claim);
  void FillField(const Claim& claim, const Info& field, int node, std::vector<Filling>& into);
  void CheckRequired(const Place& place, const FieldList& fields, const std::string& owner,
                     const std::vector<Filling>& fillings) const;

  int FindNode(int from, std::string_view path) const;
  void Complain(const Place& place, const std::string& what) const;

  std::string path;
  std::unique_ptr<Template::Body> body = std::make_unique<Template::Body>();
  std::vector<Source> sources;
  std::vector<Claim> claims;
  std::deque<XmlFile> embedded;
  std::vector<std::string> open;  // files that are being embedded in one another
  int units = 0;
  int depth = 0;
};
