#pragma once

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
enum class TextVerticalAlign { Top, Middle, Bottom };
enum class TextOverflow {
  Shrink,    // down to 60 % of the size, then it wraps
  Show,      // even beyond the rectangle
  Ellipsis,  // takes the place of what doesn't fit
};

// Text in its object's rectangle. On a surface it takes the surface's ink and text style, unless it has its own.
//
// Rich text knows <b> <i> <u> <s> <color=#RRGGBB> and <link=id>. A tag that isn't closed applies up to the end of the
// text, and an unknown tag is shown as text.
class Label : public Graphic, public IControlLook {
 public:
  // One or more characters that are drawn as one glyph.
  struct Cluster {
    bool visible = false;        // false for spaces
    Mesh::Corners corners;       // may be changed before `ShowClusters`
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
  void SetText(std::string value);  // does nothing if the text is the same
  void SetTextStyle(const TextStyle* value);
  void SetSize(float value);  // overrides the text style's; 0 = the style's
  void SetRichText(bool value);
  void SetWraps(bool value);  // whether long lines wrap even though the text would fit when shrunk
  void SetOverflow(TextOverflow value);
  TextAlign Align() const { return align; }
  void SetAlign(TextAlign value);
  void SetVerticalAlign(TextVerticalAlign value);
  // Lays out the characters strictly from right to left; see RightToLeft.h. Otherwise the usual rules for mixed text
  // apply.
  bool IsRightToLeft() const { return rightToLeft; }
  void SetRightToLeft(bool value);

  // The clusters and links of the current text. `Rebuild` lays the text out at once; otherwise that happens in the
  // frame's layout step. Both dispatch `TextChanged`.
  void Rebuild();
  std::vector<Cluster>& Clusters();
  const std::vector<Link>& Links();
  void ShowClusters() { MarkChanged(); }  // call it after changing clusters

  // Index into `Links` of the link at a point of the screen.
  std::optional<int> FindLink(Vector2 screenPoint, const Camera* camera);

  // Text fields ask for this. Offsets are in bytes of the text.
  Rect CaretRect(std::size_t textOffset);  // the rectangle has no width
  std::size_t TextOffsetAt(Vector2 localPoint);

  // The size that the text takes when nothing limits it.
  Vector2 NaturalSize() const override;
  float NaturalHeight(float width) const override;  // wrapped at this width, if the label wraps

  // Dispatched for every label whose text was laid out again. A listener may set the text once more.
  static Signal<Label&> TextChanged;
  static void LayOutAll();  // lays out all changed labels without waiting for the layout step

  void Build(Mesh& mesh, const Rect& rect) override;
  void ShowState(LookState state) override;
  void OnEnable() override;

 private:
  friend class Labels;
  Vector2 SizeIn(float width) const;  // 0 = no limit
  // The layout of the text and the values it was made for.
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
  TextVerticalAlign verticalAlign = TextVerticalAlign::Middle;
  TextOverflow overflow = TextOverflow::Shrink;
  bool richText;
  bool wraps = false;
  bool rightToLeft = false;
  bool stale = true;     // the text has changed since it was laid out
  bool waiting = false;  // for the layout step

  std::unique_ptr<Geometry> geometry;
  std::vector<Cluster> clusters;
  std::vector<Link> links;
};

// Shows tags as text.
class PlainLabel : public Label {
 public:
  PlainLabel() : Label(false) {}
};

constexpr auto NamesOf(TextAlign) {
  return NamedValues<TextAlign>(
      {{"left", TextAlign::Left}, {"center", TextAlign::Center}, {"right", TextAlign::Right}});
}
constexpr auto NamesOf(TextVerticalAlign) {
  return NamedValues<TextVerticalAlign>({{"top", TextVerticalAlign::Top},
                                         {"middle", TextVerticalAlign::Middle},
                                         {"bottom", TextVerticalAlign::Bottom}});
}
constexpr auto NamesOf(TextOverflow) {
  return NamedValues<TextOverflow>(
      {{"shrink", TextOverflow::Shrink}, {"show", TextOverflow::Show}, {"ellipsis", TextOverflow::Ellipsis}});
}
