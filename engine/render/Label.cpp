/*
 * Lays out the texts of labels and draws them as quads from the atlas. A changed property makes a
 * label stale and queues it in `Labels`, which calls `Rebuild` in the layout step of the frame.
 * That fills `geometry`, `clusters` and `links`, then tells the listeners of `TextChanged`, which
 * can move or paint the clusters before `Build` draws them. Methods that hand out clusters, links
 * or carets rebuild a stale label first, so they needn't wait for the frame. `clusters` runs
 * parallel to the clusters of the layout: the same index means the same piece of text in both.
 */
#include "engine/render/Label.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Atlas.h"
#include "engine/render/Fonts.h"
#include "engine/render/Markup.h"
#include "engine/render/Surface.h"
#include "engine/render/Theme.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"

// One signal for all labels; `Rebuild` passes the label concerned.
Signal<Label&> Label::TextChanged;

namespace {

// Both are shares of the full size, so the text shrinks in steps of a twentieth from 1 to 0.6.
constexpr float SmallestShare = 0.6f;  // of its size; a text that would have to shrink further wraps
constexpr float ShrinkStep = 0.05f;
// Positions between two pixels for which characters are rendered separately.
constexpr float SubpixelSteps = 4;
constexpr float LineThickness = 0.06f;
constexpr float UnderlineDepth = 0.16f;  // below the baseline, as a share of the size, and
constexpr float StrikeHeight = 0.26f;    // above it

// Maps a point of the rectangle to the quadrilateral of the moved corners.
Vector2 MovedWith(Vector2 point, const Rect& rect, const Mesh::Corners& corners) {
  // The corners go from the lower left over the upper left and upper right to the lower right. A
  // point outside the rectangle has a share below 0 or above 1 and is carried on beyond the
  // corners, which `Build` needs because its quads are larger than the ink.
  const Vector2 share = (point - rect.Corner()) / rect.Size();
  const Vector2 low = corners[0] + (corners[3] - corners[0]) * share.x;
  const Vector2 high = corners[1] + (corners[2] - corners[1]) * share.x;
  return low + (high - low) * share.y;
}

// From the top of the capitals in the first line to the last baseline: capitals of 14 and a last
// baseline at -56 make 70. The layout must have a line.
float HeightOf(const TextLayout& layout) { return layout.capHeight - layout.lines.back().baseline; }

// Whether a line breaks inside a word. Scripts without spaces may break between any two letters, so one of the two has
// to be Latin.
bool SplitsAWord(const TextLayout& layout, const std::string& text) {
  // Setting the bit 0x20 makes a capital small, so one range covers both cases.
  const auto isLatin = [](char byte) { return (byte | 0x20) >= 'a' && (byte | 0x20) <= 'z'; };
  // Bytes with the high bit belong to characters outside ASCII and all count as letters here.
  const auto isLetter = [&](char byte) { return isLatin(byte) || (byte & 0x80); };
  return std::ranges::any_of(layout.lines, [&](const TextLayout::Line& line) {
    // The first line has no byte before it, and an empty last line none after it. A break behind a
    // blank or a newline isn't inside a word, since neither is a letter.
    if (line.from == 0 || line.from >= text.size()) return false;
    const char before = text[line.from - 1], after = text[line.from];
    return isLatin(before) ? isLetter(after) : isLetter(before) && isLatin(after);
  });
}

// Laying out a text must not hold up a frame, so long texts shrink in a single step and only the beginning of very long
// ones is shown.
constexpr std::size_t LongestName = 60, LongText = 600, LongestText = 10'000;  // bytes
// Texts with more bytes wrap at once instead of shrinking to one line.
constexpr std::size_t LongestLine = 2'000;
constexpr int MostParagraphs = 500;

std::string_view Beginning(std::string_view text) {
  // Moves back to the start of a character if the limit falls inside one, so that the text stays
  // valid UTF-8.
  std::size_t end = std::min(text.size(), LongestText);
  while (end < text.size() && (text[end] & 0xC0) == 0x80) --end;
  int paragraphs = 0;
  for (std::size_t at = 0; at < end; ++at) {
    // Ends the loop as well: the text stops before its 500th newline.
    if (text[at] == '\n' && ++paragraphs == MostParagraphs) end = at;
  }
  return text.substr(0, end);
}

// The text is cut before it is parsed, so tags count towards the limits. Offsets in the layout
// refer to the text of this markup, which lacks the tags.
Markup Shown(std::string_view text, bool isRich, const TextStyle& style) {
  const Markup markup = isRich ? Markup::Parse(Beginning(text)) : Markup::Plain(Beginning(text));
  return style.capitals ? markup.InCapitals() : markup;
}

}  // namespace

// Lays out the texts of new and changed labels in each frame, before anything is drawn.
class Labels {
 public:
  explicit Labels(Runtime& runtime) {
    runtime.On(FrameStep::Layout, runtime.lifetime, [this] { LayOutAll(); });
  }
  void LayOutAll() {
    // A listener that changes a label again has it laid out in the next frame.
    for (const Ref<Label>& label : std::exchange(waiting, {})) {
      if (!label) continue;
      // Reset before the label is rebuilt, so that a change made by a listener can queue it again.
      label->waiting = false;
      // A label may have been rebuilt on demand since it was queued. One that is inactive stays
      // stale, and `OnEnable` queues it again.
      if (label->stale && label->IsActiveAndEnabled()) Guarded([&] { label->Rebuild(); });
    }
  }
  void Add(Label& label) {
    // However many properties change in a frame, the flag keeps the label in the queue once.
    if (!std::exchange(label.waiting, true)) waiting.emplace_back(&label);
  }

 private:
  std::vector<Ref<Label>> waiting;
};

// The outcome of the last layout, with the size and the style it was made for; `Build` compares
// these to see whether it still holds. Positions in `layout` are unscaled, so they have to be
// multiplied by `scale` to get local units.
struct Label::Geometry {
  TextLayout layout;
  Markup markup;
  const TextStyle* style;
  Vector2 rectSize;
  float size;                       // of the font
  float scale = 1;                  // by which the text is shrunk
  std::vector<Vector2> lineStarts;  // the start of each baseline, in local units

  Vector2 PenOf(const TextLayout::Cluster& cluster) const {
    return lineStarts[cluster.line] + Vector2{cluster.x * scale, 0};
  }
  Rect InkOf(const TextLayout::Cluster& cluster) const {
    const Vector2 pen = PenOf(cluster);
    const Rect& ink = cluster.ink;
    return {pen.x + ink.x * scale, pen.y + ink.y * scale, ink.width * scale, ink.height * scale};
  }
  // The area of a cluster that belongs to it for pointers and carets: as high as the line.
  Rect CellOf(const TextLayout::Cluster& cluster) const {
    const Vector2 pen = PenOf(cluster);
    return {pen.x, pen.y - layout.descent * scale, cluster.advance * scale,
            (layout.ascent + layout.descent) * scale};
  }
};

Label::Label(bool richText) : richText(richText) {}
Label::~Label() = default;

// An equal value leaves the layout alone, so setters can be called in every frame at little cost.
template <class T>
void Label::Change(T& field, T value) {
  if (field == value) return;
  field = std::move(value);
  MarkTextChanged();
}

void Label::SetText(std::string value) { Change(text, std::move(value)); }
void Label::SetTextStyle(const TextStyle* value) { Change(style, value); }
void Label::SetSize(float value) { Change(size, value); }
void Label::SetRichText(bool value) { Change(richText, value); }
void Label::SetWraps(bool value) { Change(wraps, value); }
void Label::SetOverflow(TextOverflow value) { Change(overflow, value); }
void Label::SetAlign(TextAlign value) { Change(align, value); }
void Label::SetVerticalAlign(TextVerticalAlign value) { Change(verticalAlign, value); }
void Label::SetRightToLeft(bool value) { Change(rightToLeft, value); }

void Label::MarkTextChanged() {
  // Set even if the label isn't awake yet; `OnEnable` then sees it and makes up for the queueing
  // that is left out here.
  stale = true;
  MarkChanged();
  if (!IsAwake()) return;
  Runtime::Current().System<Labels>().Add(*this);
  MarkNaturalSizeChanged();
}

// For callers that need the new layouts at once and can't wait for the frame.
void Label::LayOutAll() { Runtime::Current().System<Labels>().LayOutAll(); }

void Label::OnEnable() {
  Graphic::OnEnable();
  if (stale) MarkTextChanged();
}

// A state changes colours, which `Build` reads afresh, so the text needn't be laid out again.
void Label::ShowState(LookState) { MarkChanged(); }

const TextStyle& Label::StyleInUse() const {
  // Static because a reference to it is returned and `geometry` keeps its address.
  static const TextStyle Fallback;
  if (style) return *style;
  const Surface* surface = Surface::Below(*this);
  if (surface && surface->GetStyle() && surface->GetStyle()->text) return *surface->GetStyle()->text;
  const TextStyle* body = Runtime::Current().System<Theme>().FindText("body");
  return body ? *body : Fallback;
}

// A text on the same object as its surface keeps the surface's padding.
Rect Label::Room(const Rect& rect) const {
  // Looks at this object alone, unlike `Surface::Below`. The padding applies to the left and
  // right: 12 in a width of 200 leaves 176.
  const Surface* surface = Get<Surface>();
  const float padding = surface && surface->GetStyle() ? surface->GetStyle()->padding : 0;
  return {rect.x + padding, rect.y, rect.width - 2 * padding, rect.height};
}

void Label::Rebuild() {
  LayOutIn(GetTransform().LocalRect());
  // Must come before the signal: a listener that asks for `Clusters` would otherwise start another
  // rebuild, and one that changes the text would have its mark wiped out.
  stale = false;
  MarkChanged();
  TextChanged.Dispatch(*this);
}

void Label::LayOutIn(const Rect& rect) {
  // A new one each time, so that the scale is 1 and `lineStarts` is empty again.
  geometry = std::make_unique<Geometry>();
  geometry->style = &StyleInUse();
  geometry->rectSize = rect.Size();
  geometry->size = size > 0 ? size : geometry->style->size;
  geometry->markup = Shown(text, richText, *geometry->style);

  Fonts& fonts = Runtime::Current().System<Fonts>();
  const Rect room = Room(rect);
  Fonts::Options options{geometry->size, 0, false, rightToLeft};
  // Shrinking leaves the font size alone and breaks the lines at a greater width instead. At a
  // share of 0.75 a room of 300 is laid out as 400, which is 300 again once scaled.
  auto layOut = [&](float share, bool breaks) {
    geometry->scale = share;
    options.width = breaks ? room.width / share : 0;
    geometry->layout = fonts.LayOut(geometry->markup, *geometry->style, options);
  };
  if (overflow == TextOverflow::Ellipsis) {
    // A label that wraps isn't cut.
    options.cuts = !wraps;
    layOut(1, true);
  } else {
    const bool breaks =
        wraps || (overflow == TextOverflow::Shrink && geometry->markup.text.size() > LongestLine);
    layOut(1, breaks);
    if (overflow == TextOverflow::Shrink && room.width > 0 && !geometry->layout.lines.empty()) {
      // The lower bound of 1 prevents a division by zero for an empty text.
      const float share = room.width / std::max(geometry->layout.width, 1.0f);
      // A text on one line needs no second layout: 400 wide in a room of 300 gives 0.75. At a
      // width of 600 the share of 0.5 is too small, and the text wraps below.
      if (!breaks && share >= SmallestShare) {
        geometry->scale = std::min(1.0f, share);  // scaling keeps the proportions, so the layout stays valid
      } else {
        // One unit of tolerance in the width absorbs rounding.
        auto fits = [&] {
          const TextLayout& layout = geometry->layout;
          return layout.width * geometry->scale <= room.width + 1 &&
                 HeightOf(layout) * geometry->scale <= room.height;
        };
        // Long texts try the full size and then 0.6 directly; others go through up to nine sizes.
        const float step = geometry->markup.text.size() > LongText ? 1 - SmallestShare : ShrinkStep;
        // A short text is shrunk until no word is split. If that doesn't help, it keeps the largest size that fits.
        float largestSplit = 0;
        // The margin of 0.01 lets the smallest size take part in spite of the rounding errors that
        // repeated subtraction adds up. If no size fits, the layout of the smallest one tried
        // stays.
        for (float tried = 1; tried >= SmallestShare - 0.01f; tried -= step) {
          // At full size a text that was already broken above keeps its layout; one on a single
          // line has to be broken first.
          if (tried < 1 || !breaks) layOut(tried, true);
          if (!fits()) continue;
          if (geometry->markup.text.size() > LongestName ||
              !SplitsAWord(geometry->layout, geometry->markup.text)) {
            // The current layout is the one wanted, so the fallback after the loop must not
            // replace it.
            largestSplit = 0;
            break;
          }
          // Sizes go down, so this keeps the first one that fitted, while the search for one
          // without split words continues.
          largestSplit = std::max(largestSplit, tried);
        }
        // The loop has gone on to smaller sizes by now, so the remembered one is laid out once
        // more.
        if (largestSplit > 0) layOut(largestSplit, true);
      }
    }
  }
  PlaceClusters(room);
  FindLinks();
}

void Label::PlaceClusters(const Rect& room) {
  clusters.clear();
  const TextLayout& layout = geometry->layout;
  // The clusters are already cleared, so a layout without lines, as for an unknown font, draws
  // nothing.
  if (layout.lines.empty()) return;
  // Capital letters are what is aligned; the descenders of other letters hang below.
  const float height = HeightOf(layout) * geometry->scale;
  // Negative if the text is higher than the room; it then sticks out at the bottom, at both ends
  // or at the top, depending on the alignment. A height of 70 in a room of 100 leaves 30, so a
  // text in the middle starts 15 below the top.
  const float free = room.height - height;
  const float top = room.Top() - (verticalAlign == TextVerticalAlign::Top      ? 0
                                  : verticalAlign == TextVerticalAlign::Middle ? free / 2
                                                                               : free);
  for (const TextLayout::Line& line : layout.lines) {
    const float rest = room.width - line.width * geometry->scale;
    const float x = room.x + (align == TextAlign::Left ? 0 : align == TextAlign::Center ? rest / 2 : rest);
    // Baselines count down from 0 at the first line, which therefore lies one capital letter below
    // `top`.
    geometry->lineStarts.push_back({x, top + (line.baseline - layout.capHeight) * geometry->scale});
  }
  clusters.reserve(layout.clusters.size());
  for (const TextLayout::Cluster& cluster : layout.clusters) {
    // The corners begin as those of the ink; `Build` takes any difference from them as a sign that
    // the cluster was moved.
    clusters.push_back({cluster.visible,
                        Mesh::CornersOf(geometry->InkOf(cluster)),
                        {},
                        geometry->lineStarts[cluster.line].y});
  }
}

void Label::FindLinks() {
  links.clear();
  const std::vector<TextLayout::Cluster>& all = geometry->layout.clusters;
  // The index of the first cluster that starts at or after the offset. The binary search relies on
  // the clusters being sorted by `from`. With starts of 0, 1, 3 and 5, a link from 1 to 5 begins
  // at cluster 1 and has 3 - 1 = 2 clusters.
  auto at = [&](std::size_t offset) {
    return static_cast<int>(std::partition_point(all.begin(), all.end(),
                                                 [&](const auto& cluster) { return cluster.from < offset; }) -
                            all.begin());
  };
  for (const Markup::Span& span : geometry->markup.spans) {
    if (span.kind == Markup::Span::Link)
      links.push_back({span.id, at(span.from), at(span.to) - at(span.from)});
  }
}

// Callers may change the clusters through the reference, but the next layout fills the vector anew
// and discards those changes.
std::vector<Label::Cluster>& Label::Clusters() {
  if (stale) Rebuild();
  return clusters;
}

const std::vector<Label::Link>& Label::Links() {
  if (stale) Rebuild();
  return links;
}

Vector2 Label::NaturalSize() const { return SizeIn(0); }

float Label::NaturalHeight(float width) const { return SizeIn(wraps ? width : 0).y; }

// Measures without touching `geometry`, at full size and with no shrinking or ellipsis. A width of
// 0 means that lines break only at newlines.
Vector2 Label::SizeIn(float width) const {
  const TextStyle& kind = StyleInUse();
  const Markup markup = Shown(text, richText, kind);
  const float used = size > 0 ? size : kind.size;
  const TextLayout layout =
      Runtime::Current().System<Fonts>().LayOut(markup, kind, {used, width, false, rightToLeft});
  if (layout.lines.empty()) return {};
  // Unlike `HeightOf`, this counts the whole ascent and descent: 18 and 5 with a last baseline at
  // -56 make 79.
  return {layout.width, layout.ascent + layout.descent - layout.lines.back().baseline};
}

std::optional<int> Label::FindLink(Vector2 screenPoint, const Camera* camera) {
  const std::optional<Vector2> point = Ray::Through(screenPoint, camera).Meet(GetTransform());
  if (!point) return {};
  // Has to come before `geometry` is used below, because it rebuilds a stale label.
  const std::vector<Link>& all = Links();
  for (std::size_t i = 0; i < all.size(); ++i) {
    for (int k = 0; k < all[i].clusterCount; ++k) {
      // Cells are as high as the line and as wide as the advance, so the gaps around the letters
      // belong to the link too.
      if (geometry->CellOf(geometry->layout.clusters[all[i].firstCluster + k]).Contains(*point))
        return static_cast<int>(i);
    }
  }
  return {};
}

Rect Label::CaretRect(std::size_t textOffset) {
  if (stale) Rebuild();
  const TextLayout& layout = geometry->layout;
  const float height = (layout.ascent + layout.descent) * geometry->scale;
  const float depth = layout.descent * geometry->scale;
  for (const TextLayout::Cluster& cluster : layout.clusters) {
    // Finds the first cluster that ends after the offset; an offset inside a cluster puts the
    // caret at its start.
    if (textOffset >= cluster.to) continue;
    const Rect cell = geometry->CellOf(cluster);
    // Text that runs from right to left starts at the right edge of its cell.
    return {cluster.fromRight ? cell.Right() : cell.x, cell.y, 0, height};
  }
  // Offsets behind the last cluster get here and put the caret at the end of the last line, which
  // is its left end if it runs from right to left.
  if (geometry->lineStarts.empty()) return {};
  const Vector2 start = geometry->lineStarts.back();
  const float width = layout.lines.back().fromRight ? 0 : layout.lines.back().width * geometry->scale;
  return {start.x + width, start.y - depth, 0, height};
}

std::size_t Label::TextOffsetAt(Vector2 localPoint) {
  if (stale) Rebuild();
  // Each cluster offers both of its edges, the leading one with the offset of its start and the
  // other with that of its end. The nearest edge wins; without clusters the offset stays 0.
  float nearest = std::numeric_limits<float>::max();
  std::size_t offset = 0;
  for (const TextLayout::Cluster& cluster : geometry->layout.clusters) {
    const Rect cell = geometry->CellOf(cluster);
    // Zero within the height of the cell. The factor of 100 below makes the line count first: a
    // unit above or below weighs as much as 100 units to the side.
    const float above = std::max({0.0f, cell.y - localPoint.y, localPoint.y - cell.Top()});
    auto consider = [&](float x, std::size_t candidate) {
      const float distance = std::abs(localPoint.x - x) + above * 100;
      if (distance < nearest) nearest = distance, offset = candidate;
    };
    consider(cluster.fromRight ? cell.Right() : cell.x, cluster.from);
    consider(cluster.fromRight ? cell.x : cell.Right(), cluster.to);
  }
  return offset;
}

void Label::Build(Mesh& mesh, const Rect& rect) {
  // The rectangle or the surface's style can change without making the text stale, so both are
  // compared here.
  if (!geometry || geometry->rectSize != rect.Size() || geometry->style != &StyleInUse()) LayOutIn(rect);
  const Surface* surface = Surface::Below(*this);
  const Color own = GetColor();
  const bool hasOwnInk = own.r != 1 || own.g != 1 || own.b != 1;
  const Color& usual = surface ? surface->GetLook().ink : Runtime::Current().System<Theme>().ink;
  // White means no colour of its own, but its alpha still fades the usual ink.
  const Color ink = hasOwnInk ? own : usual * Color{1, 1, 1, own.a};
  if (ink.a <= 0 || !mesh.atlas) return;

  const Fonts& fonts = Runtime::Current().System<Fonts>();
  const float pixel = mesh.pixelSize;
  // Pixels for each unit of the layout: a scale of 0.75 with pixels of half a unit gives 1.5.
  const float factor = geometry->scale / pixel;
  mesh.snapsToPixels = true;
  struct Quad {
    Atlas::Region region;
    Mesh::Corners corners;
    Color color;
  };
  std::vector<Quad> quads;
  std::string key;
  for (std::size_t i = 0; i < clusters.size(); ++i) {
    const TextLayout::Cluster& cluster = geometry->layout.clusters[i];
    if (!clusters[i].visible) continue;
    const Vector2 pen = geometry->PenOf(cluster) / pixel;
    // Rounds the pen to a quarter of a pixel and splits it into a whole pixel and a rest: 10.3
    // gives 41 steps, thus 10 and 0.25. A character then needs at most four images for its
    // horizontal positions.
    const float steps = std::floor(pen.x * SubpixelSteps + 0.5f);
    const float left = std::floor(steps / SubpixelSteps);
    const float aside = steps / SubpixelSteps - left;
    // The pixels that the character covers, from its origin.
    const float from = std::floor(cluster.ink.x * factor + aside),
                to = std::ceil(cluster.ink.Right() * factor + aside);
    // Needs no rest, because the pen is rounded to whole pixels vertically.
    const float low = std::floor(cluster.ink.y * factor), high = std::ceil(cluster.ink.Top() * factor);

    // The key has to hold whatever changes the image: font, factor, quarter of a pixel, glyphs and
    // their places. Anything left out would let different images share an entry. Colour isn't part
    // of it, since characters are drawn in white and the quad brings the ink.
    key = "g";
    Atlas::Append(key, cluster.font);
    Atlas::Append(key, factor);
    Atlas::Append(key, static_cast<char>(aside * SubpixelSteps));
    for (std::uint32_t k = 0; k < cluster.glyphCount; ++k) {
      const TextLayout::Glyph& glyph = geometry->layout.glyphs[cluster.firstGlyph + k];
      Atlas::Append(key, glyph.index);
      // A first glyph at the origin, the usual case, goes without its place.
      if (k > 0 || glyph.x != 0 || glyph.y != 0) Atlas::Append(key, glyph.x), Atlas::Append(key, glyph.y);
    }
    const Atlas::Region region = mesh.atlas->Find(
        key, static_cast<int>(to - from), static_cast<int>(high - low), [&](cairo_t* context) {
          // Shifts the origin so that the covered area starts at the image's upper left corner:
          // with `from` at -1, `high` at 12 and a rest of 0.25 it lies at 1.25, 12.
          fonts.Draw(context, geometry->layout, cluster, factor, {aside - from, high});
        });
    if (!region.texture) continue;
    const Rect quad{(left + from) * pixel, (std::round(pen.y) + low) * pixel, (to - from) * pixel,
                    (high - low) * pixel};
    const Color color = InkOf(clusters[i], cluster.from, ink);
    const Rect inked = geometry->InkOf(cluster);
    Mesh::Corners corners = Mesh::CornersOf(quad);
    // The quad includes the pixels around the ink, so its corners are carried along with those of
    // the ink instead of being replaced by them.
    if (clusters[i].corners != Mesh::CornersOf(inked)) {
      for (Vector2& corner : corners) corner = MovedWith(corner, inked, clusters[i].corners);
    }
    quads.push_back({region, corners, color});
  }
  // The characters of a page of the atlas follow each other, or each might need a draw call of its own.
  std::ranges::stable_sort(quads, {}, [](const Quad& quad) { return quad.region.texture.get(); });
  for (const Quad& quad : quads)
    mesh.AddQuad(quad.region.texture, quad.corners, Mesh::UvCornersOf(quad.region.uv), quad.color);
  BuildLines(mesh, ink);
}

// A cluster's own paint comes first, then the colour of the innermost tag, then the label's ink.
Color Label::InkOf(const Cluster& cluster, std::size_t textOffset, Color ink) const {
  // The label's alpha applies to painted and tagged characters as well, so they fade with the
  // rest.
  if (cluster.paint) return cluster.paint->WithAlpha(cluster.paint->a * ink.a);
  // Goes backwards, so that of several colours around a character the later span wins.
  for (auto span = geometry->markup.spans.rbegin(); span != geometry->markup.spans.rend(); ++span) {
    if (span->kind == Markup::Span::Colored && span->from <= textOffset && textOffset < span->to) {
      return span->color.WithAlpha(span->color.a * ink.a);
    }
  }
  return ink;
}

// Underlines and strikethroughs: one rectangle for neighbours in the same line and colour.
void Label::BuildLines(Mesh& mesh, Color ink) const {
  const float size = geometry->size * geometry->scale;
  for (const Markup::Span& span : geometry->markup.spans) {
    if (span.kind != Markup::Span::Underline && span.kind != Markup::Span::Strike) continue;
    // At size 20 a strikethrough lies 5.2 above the baseline and an underline 3.2 below it, both
    // 1.2 thick.
    const float height = size * (span.kind == Markup::Span::Strike ? StrikeHeight : -UnderlineDepth);
    Rect piece{};
    Color color;
    auto finish = [&] {
      if (piece.width > 0) mesh.AddRect(piece, color);
      piece = {};
    };
    for (std::size_t i = 0; i < clusters.size(); ++i) {
      const TextLayout::Cluster& cluster = geometry->layout.clusters[i];
      if (cluster.from < span.from || cluster.from >= span.to) continue;
      const Vector2 pen = geometry->PenOf(cluster);
      const Rect next{pen.x, pen.y + height, cluster.advance * geometry->scale, size * LineThickness};
      const Color own = InkOf(clusters[i], cluster.from, ink);
      // Checks both sides, because the next cluster lies to the left in text that runs from right
      // to left. The exact comparison of y keeps lines apart.
      const bool touches = next.y == piece.y && own == color &&
                           (std::abs(next.x - piece.Right()) < 1 || std::abs(next.Right() - piece.x) < 1);
      // A width of 0 means that no piece has been started, so `color` isn't set yet.
      if (piece.width > 0 && touches) {
        const float left = std::min(piece.x, next.x);
        piece = {left, piece.y, std::max(piece.Right(), next.Right()) - left, piece.height};
      } else {
        finish();
        piece = next;
        color = own;
      }
    }
    // The last piece has no successor that would finish it.
    finish();
  }
}
