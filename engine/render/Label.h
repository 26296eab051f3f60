#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/signals/Signal.h"
#include "engine/render/Mesh.h"
#include "engine/templates/Values.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"

class Camera;
struct TextStyle;

enum class TextAlign { Left, Center, Right };
enum class TextPlace { Top, Middle, Bottom };
enum class TextOverflow {
  Shrink,  // down to 60 %; what is still too long then wraps
  Show,    // beyond the rectangle
  Cut,     // with an ellipsis
};

// Text in its object's rectangle. On a surface it takes the surface's ink and kind of text, unless it has a
// colour or kind of its own.
//
// Rich text knows <b> <i> <u> <s> <color=#RRGGBB> and <link=id>; a tag that isn't closed runs to the end, and
// one that isn't known is shown as text.
class Label : public Graphic, public IControlLook {
 public:
  // One or more characters that are drawn as one; in the order of the text.
  struct Cluster {
    bool visible = false;        // spaces are not
    Mesh::Corners corners;       // may be moved, see `ShowClusters`
    std::optional<Color> paint;  // instead of the label's colour
    float baseline = 0;
  };
  struct Link {
    std::string id;
    int firstCluster;
    int clusterCount;
  };

  explicit Label(bool richText = true);
  ~Label();

  const std::string& Text() const { return text; }
  void SetText(std::string value);  // an equal text changes nothing
  void SetTextStyle(const TextStyle* value);
  void SetSize(float value);  // instead of the kind's; 0 = the kind's
  void SetRichText(bool value);
  void SetWraps(bool value);  // otherwise only at line ends, as long as it fits
  void SetOverflow(TextOverflow value);
  TextAlign Align() const { return align; }
  void SetAlign(TextAlign value);
  void SetPlace(TextPlace value);
  // Places the clusters strictly from right to left in the order of the text; see RightToLeft.h. Without it
  // the usual rules for mixed text hold.
  bool IsRightToLeft() const { return rightToLeft; }
  void SetRightToLeft(bool value);

  // The geometry of the present text and rectangle. `Rebuild` brings it up to date at once, otherwise the
  // layout does; both then tell `TextChanged`.
  void Rebuild();
  std::vector<Cluster>& Clusters();
  const std::vector<Link>& Links();
  void ShowClusters() { MarkChanged(); }  // after clusters were moved or painted

  // The link under a point of the screen, as an index into `Links`; none when there is none.
  std::optional<int> FindLink(Vector2 screenPoint, const Camera* camera);

  // For text that is edited: places between characters, counted in bytes of the text.
  Rect CaretRect(std::size_t textOffset);  // without width
  std::size_t TextOffsetAt(Vector2 localPoint);

  // Size of the text without a rectangle around it.
  Vector2 NaturalSize() const override;
  float NaturalHeight(float width) const override;  // broken to lines of this width, if it wraps

  // For all labels: the text of this one changed and its geometry is there. A handler may write the label again.
  static Signal<Label&> TextChanged;
  static void LayOutAll();  // what otherwise waits for the layout

  void Build(Mesh& mesh, const Rect& rect) override;
  void ShowState(LookState state) override;
  void OnEnable() override;

 private:
  friend class Labels;
  Vector2 SizeIn(float width) const;  // 0 = breaks only at line ends
  // What the geometry was made for, and how it lies in the rectangle.
  struct Geometry;
  const TextStyle& StyleInUse() const;
  Rect Room(const Rect& rect) const;
  void LayOutIn(const Rect& rect);
  void PlaceClusters(const Rect& room);
  void FindLinks();
  void MarkTextChanged();
  template <class T>
  void Change(T& field, T value);
  Color InkOf(const Cluster& cluster, std::size_t textOffset, Color ink) const;
  void BuildLines(Mesh& mesh, Color ink) const;

  std::string text;
  const TextStyle* style = nullptr;
  float size = 0;
  TextAlign align = TextAlign::Center;
  TextPlace place = TextPlace::Middle;
  TextOverflow overflow = TextOverflow::Shrink;
  bool richText;
  bool wraps = false;
  bool rightToLeft = false;
  bool stale = true;     // the geometry is older than the text
  bool waiting = false;  // for the layout

  std::unique_ptr<Geometry> geometry;
  std::vector<Cluster> clusters;
  std::vector<Link> links;
};

// The plain kind: tags are shown as text.
class PlainLabel : public Label {
 public:
  PlainLabel() : Label(false) {}
};

constexpr auto NamesOf(TextAlign) {
  return NamedValues<TextAlign>(
      {{"left", TextAlign::Left}, {"center", TextAlign::Center}, {"right", TextAlign::Right}});
}
constexpr auto NamesOf(TextPlace) {
  return NamedValues<TextPlace>(
      {{"top", TextPlace::Top}, {"middle", TextPlace::Middle}, {"bottom", TextPlace::Bottom}});
}
constexpr auto NamesOf(TextOverflow) {
  return NamedValues<TextOverflow>(
      {{"shrink", TextOverflow::Shrink}, {"show", TextOverflow::Show}, {"cut", TextOverflow::Cut}});
}
