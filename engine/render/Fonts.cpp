/*
 * Turns marked-up text into positioned glyphs with Pango and draws them with cairo, one cluster at
 * a time. The constructor first adds the theme's font files to a configuration of its own, then
 * builds the font map, the context and one layout from it. `LayOut` sets that layout up anew for a
 * text and copies the outcome into a `TextLayout` that holds no Pango objects, just indices of
 * fonts. `Draw` looks these indices up again, so a layout has to be drawn by the `Fonts` that made
 * it. As the layout and the font descriptions are shared and changed in place, calls of `LayOut`
 * must not overlap.
 */
#include "engine/render/Fonts.h"

#include <fontconfig/fontconfig.h>
// Must follow fontconfig.h.
#include <fontconfig/fcfreetype.h>
#include <pango/pangocairo.h>
#include <pango/pangofc-fontmap.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>

#include "base/Log.h"
#include "engine/render/Markup.h"
#include "engine/render/Theme.h"
#include "engine/runtime/Runtime.h"

namespace {

// Pango counts in integers of 1/PANGO_SCALE of a unit; this turns them into units.
constexpr float ToUnits = 1.0f / PANGO_SCALE;
constexpr float CapHeight = 0.714f;  // the same in all our fonts, as a share of the size

// Characters that make everything up to the end of their paragraph run from right to left.
constexpr std::string_view RightToLeftOverride = "\u202E";

// Gives up one reference when the pointer goes, so an `Owned` must be handed a reference that
// belongs to it.
template <class T>
struct Unref {
  void operator()(T* object) const { g_object_unref(object); }
};
template <class T>
using Owned = std::unique_ptr<T, Unref<T>>;

// Pango's y points down and `rect.y` is the top edge, so the lower edge becomes the corner. With
// PANGO_SCALE at 1024, y = -10240 and a height of 12288 give a rectangle from -2 to 10: two units
// below the baseline and ten above.
Rect ToRect(const PangoRectangle& rect) {
  return {rect.x * ToUnits, -(rect.y + rect.height) * ToUnits, rect.width * ToUnits, rect.height * ToUnits};
}

// For each line that it breaks off, Pango shapes the whole rest of the run again. In long texts that takes time, so we
// end runs early: every second piece gets an attribute that changes nothing but starts a new run.
void ShortenRuns(PangoAttrList* attributes, const std::string& text) {
  constexpr std::size_t Piece = 128;
  // Pieces end behind a blank if one follows within 64 bytes, which keeps words in one run.
  // Otherwise they end at the next start of a UTF-8 character, because an attribute must not begin
  // inside one.
  const auto endOfPiece = [&](std::size_t from) {
    std::size_t end = std::min(from + Piece, text.size());
    // Without a blank `find` returns the largest possible value, which fails the comparison.
    if (const std::size_t blank = text.find(' ', end); blank < end + Piece / 2) return blank + 1;
    while (end < text.size() && (text[end] & 0xC0) == 0x80) ++end;
    return end;
  };
  // 300 bytes without blanks get one attribute, from 128 to 256; the rest ends at 300, which ends
  // the loop.
  for (std::size_t from = endOfPiece(0); from < text.size();) {
    const std::size_t to = endOfPiece(from);
    PangoAttribute* attribute = pango_attr_letter_spacing_new(0);
    attribute->start_index = static_cast<guint>(from);
    attribute->end_index = static_cast<guint>(to);
    pango_attr_list_insert(attributes, attribute);
    // An attribute breaks the run at its start and at its end, so the piece behind it needs none.
    from = endOfPiece(to);
  }
}

// The caller owns the list and has to release it; the list takes over the attributes inserted into
// it.
PangoAttrList* AttributesOf(const Markup& markup) {
  PangoAttrList* attributes = pango_attr_list_new();
  ShortenRuns(attributes, markup.text);
  // A word is split only where nothing else helps: mostly an address or a name, to which no hyphen belongs.
  pango_attr_list_insert(attributes, pango_attr_insert_hyphens_new(FALSE));
  for (const Markup::Span& span : markup.spans) {
    PangoAttribute* attribute = nullptr;
    if (span.kind == Markup::Span::Bold) attribute = pango_attr_weight_new(PANGO_WEIGHT_HEAVY);
    if (span.kind == Markup::Span::Italic) attribute = pango_attr_style_new(PANGO_STYLE_ITALIC);
    // Colours, links and lines through or below the text don't change the shape of a glyph, so
    // whoever draws the text deals with them.
    if (!attribute) continue;
    // Spans and Pango both count in bytes of the same text, so `markup` must be the very one whose
    // text is laid out.
    attribute->start_index = static_cast<guint>(span.from);
    attribute->end_index = static_cast<guint>(span.to);
    pango_attr_list_insert(attributes, attribute);
  }
  return attributes;
}

// The text with a right-to-left override at the start of each paragraph. `Plain` turns its offsets back into those of
// the original text.
class Overridden {
 public:
  explicit Overridden(const Markup& plain) {
    markup.text.reserve(plain.text.size() + 16);
    std::size_t from = 0;
    // With `<=`, the empty paragraph after a final newline, or an empty text, gets its override
    // too.
    while (from <= plain.text.size()) {
      const std::size_t end = std::min(plain.text.find('\n', from), plain.text.size());
      starts.push_back(from);
      markup.text += RightToLeftOverride;
      markup.text.append(plain.text, from, end - from + (end < plain.text.size() ? 1 : 0));
      from = end + 1;
    }
    markup.spans = plain.spans;
    // `Overriding` searches `starts`, so the spans can be moved only after all paragraphs have
    // been entered.
    for (Markup::Span& span : markup.spans) {
      span.from = Overriding(span.from);
      span.to = Overriding(span.to);
    }
  }

  // The override is three bytes long. For "ab\ncd" the paragraphs start at 0 and 3, and the "c"
  // stands at 9 in the new text: both starts lie before it, so 6 is taken off and 3 remains. An
  // offset inside the first override gives 0.
  std::size_t Plain(std::size_t offset) const {
    std::size_t inserted = 0;
    for (const std::size_t start : starts) {
      if (start + inserted >= offset) break;
      inserted += RightToLeftOverride.size();
    }
    return offset - std::min(offset, inserted);
  }

  Markup markup;

 private:
  // An offset at the start of a paragraph lands behind its override: 3 in "ab\ncd" becomes 3 + 2 *
  // 3 = 9.
  std::size_t Overriding(std::size_t offset) const {
    const auto before = std::upper_bound(starts.begin(), starts.end(), offset) - starts.begin();
    return offset + static_cast<std::size_t>(before) * RightToLeftOverride.size();
  }
  std::vector<std::size_t> starts;  // of the paragraphs, in the plain text
};

}  // namespace

struct Fonts::Library {
  // Starts out empty, so fallbacks are looked for among the theme's files and not among the fonts
  // of the system.
  FcConfig* config = FcConfigCreate();
  Owned<PangoFontMap> map;
  Owned<PangoContext> context;
  Owned<PangoLayout> layout;  // shared by all texts, because making one is slow
  // Owned here and freed in the destructor. `LayOut` overwrites their size, and `heights` uses
  // their addresses as keys, so they must stay in place.
  std::map<std::string, PangoFontDescription*> descriptions;
  // Never shrinks, because the atlas identifies characters by their font's index here.
  std::vector<Owned<PangoFont>> used;

  // Fonts, layout and context depend on the map and go before it; the configuration goes last.
  ~Library() {
    for (const auto& [name, description] : descriptions) pango_font_description_free(description);
    used.clear();
    layout.reset();
    context.reset();
    // The map only releases its configuration when it is given another one.
    pango_fc_font_map_set_config(PANGO_FC_FONT_MAP(map.get()), nullptr);
    map.reset();
    FcConfigDestroy(config);
  }

  // The description takes its weight and style from the first file, and the families of all files as fallbacks.
  void Describe(const Theme::Font& font, const std::filesystem::path& folder) {
    PangoFontDescription* description = nullptr;
    std::string families;
    for (const std::string& file : font.files) {
      const std::string path = (folder / file).string();
      int count = 0;
      FcPattern* pattern =
          FcFreeTypeQuery(reinterpret_cast<const FcChar8*>(path.c_str()), 0, nullptr, &count);
      // A file that fails is skipped and the others still serve. If the first of three fails, the
      // second gives weight and style, and the families are those of the second and third.
      if (!pattern || !FcConfigAppFontAddFile(config, reinterpret_cast<const FcChar8*>(path.c_str()))) {
        Log::Error("Font " + path + " can't be loaded.");
        if (pattern) FcPatternDestroy(pattern);
        continue;
      }
      PangoFontDescription* own = pango_fc_font_description_from_pattern(pattern, FALSE);
      FcPatternDestroy(pattern);
      // Pango reads a list separated by commas as families to try in turn.
      families += (families.empty() ? "" : ",") + std::string(pango_font_description_get_family(own));
      if (description) {
        pango_font_description_free(own);
      } else {
        description = own;
      }
    }
    // Even if no file could be loaded the name gets a description, so `LayOut` finds it.
    if (!description) description = pango_font_description_new();
    pango_font_description_set_family(description, families.c_str());
    descriptions[font.name] = description;
  }

  // As shares of the font size. Asking Pango for them at every new size would make it shape a sample text each time.
  struct Heights {
    float ascent, descent;
  };
  std::map<const PangoFontDescription*, Heights> heights;
  // Measures once at a size of 128 and divides by it: an ascent of 115200 Pango units out of
  // 131072 is a share of 0.879. Without hinting the heights grow in proportion to the size, so the
  // share holds for others. A copy is measured because the description itself carries the size
  // that `LayOut` has just set.
  const Heights& HeightsOf(const PangoFontDescription* description) {
    if (const auto found = heights.find(description); found != heights.end()) return found->second;
    constexpr float Size = 128 * PANGO_SCALE;
    PangoFontDescription* sized = pango_font_description_copy(description);
    pango_font_description_set_absolute_size(sized, Size);
    PangoFontMetrics* metrics = pango_context_get_metrics(context.get(), sized, nullptr);
    const Heights measured{pango_font_metrics_get_ascent(metrics) / Size,
                           pango_font_metrics_get_descent(metrics) / Size};
    pango_font_metrics_unref(metrics);
    pango_font_description_free(sized);
    return heights[description] = measured;
  }

  // Compares addresses. The reference taken for a new font keeps it alive, so its address can't
  // pass to another font and an index once given out stays right.
  std::uint16_t NumberOf(PangoFont* font) {
    std::size_t number = 0;
    while (number < used.size() && used[number].get() != font) ++number;
    if (number == used.size()) used.emplace_back(PANGO_FONT(g_object_ref(font)));
    return static_cast<std::uint16_t>(number);
  }
};

Fonts::Fonts(Runtime& runtime) : library(std::make_unique<Library>()) {
  for (const Theme::Font& font : runtime.System<Theme>().Fonts()) library->Describe(font, FONT_FOLDER);
  // The FreeType kind is required, since the configuration can be set only on a map that is based
  // on fontconfig.
  library->map.reset(pango_cairo_font_map_new_for_font_type(CAIRO_FONT_TYPE_FT));
  pango_fc_font_map_set_config(PANGO_FC_FONT_MAP(library->map.get()), library->config);
  library->context.reset(pango_font_map_create_context(library->map.get()));
  // Hinting would make text widths depend on the size at which a text is shown.
  cairo_font_options_t* options = cairo_font_options_create();
  cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
  cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
  cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
  pango_cairo_context_set_font_options(library->context.get(), options);
  cairo_font_options_destroy(options);
  // Pango would otherwise round positions to whole units, which would show once the text is
  // scaled.
  pango_context_set_round_glyph_positions(library->context.get(), FALSE);
  library->layout.reset(pango_layout_new(library->context.get()));
}

Fonts::~Fonts() = default;

TextLayout Fonts::LayOut(const Markup& markup, const TextStyle& style, const Options& options) {
  const float size = options.size;
  PangoLayout* layout = library->layout.get();
  const auto found = library->descriptions.find(style.font);
  // The result has no lines then, so callers must check before they use the last one.
  if (found == library->descriptions.end()) return {};
  PangoFontDescription* description = found->second;
  // An absolute size is in units instead of points. The layout copies the description in the next
  // call, so the size has to be set before.
  pango_font_description_set_absolute_size(description, size * PANGO_SCALE);
  pango_layout_set_font_description(layout, description);

  // Lives until the end of the method because `shown` and `offset` refer to it.
  std::optional<Overridden> overridden;
  if (options.strictlyFromRight) overridden.emplace(markup);
  const Markup& shown = overridden ? overridden->markup : markup;
  auto offset = [&](int index) {
    const auto place = static_cast<std::size_t>(index);
    return overridden ? overridden->Plain(place) : place;
  };
  PangoAttrList* attributes = AttributesOf(shown);
  pango_layout_set_attributes(layout, attributes);
  pango_attr_list_unref(attributes);
  // Everything that differs between texts is set on each call, or the previous text's settings
  // would remain. Rounding up keeps a text that just fits from breaking: 100.3 becomes 102708 and
  // not 102707. -1 means no limit.
  pango_layout_set_width(layout,
                         options.width > 0 ? static_cast<int>(std::ceil(options.width * PANGO_SCALE)) : -1);
  pango_layout_set_ellipsize(layout, options.cuts ? PANGO_ELLIPSIZE_END : PANGO_ELLIPSIZE_NONE);
  pango_layout_set_wrap(layout, PANGO_WRAP_WORD_CHAR);
  pango_layout_set_text(layout, shown.text.data(), static_cast<int>(shown.text.size()));

  const Library::Heights& heights = library->HeightsOf(description);
  TextLayout result;
  result.ascent = heights.ascent * size;
  result.descent = heights.descent * size;
  result.capHeight = size * CapHeight;
  // `line` is a share of the size: 1.4 at size 20 puts the baselines 28 apart.
  result.lineDistance = style.line > 0 ? style.line * size : result.ascent + result.descent;

  PangoLayoutIter* lines = pango_layout_get_iter(layout);
  do {
    PangoLayoutLine* line = pango_layout_iter_get_line_readonly(lines);
    const auto number = static_cast<std::uint16_t>(result.lines.size());
    float pen = 0;
    // The runs of a line come in the order in which they are seen, from left to right, so `pen`
    // just grows, even in text that runs from right to left.
    for (GSList* entry = line->runs; entry; entry = entry->next) {
      const auto* run = static_cast<PangoGlyphItem*>(entry->data);
      const PangoGlyphString* glyphs = run->glyphs;
      const int runStart = run->item->offset;
      // Odd levels of the bidirectional algorithm run from right to left.
      const bool fromRight = run->item->analysis.level % 2 != 0;
      const std::uint16_t font = library->NumberOf(run->item->analysis.font);
      for (int first = 0, next; first < glyphs->num_glyphs; first = next) {
        TextLayout::Cluster cluster{};
        cluster.firstGlyph = static_cast<std::uint32_t>(result.glyphs.size());
        // Glyphs with the same text index, such as a letter and its accent, form one cluster.
        // Indices 0, 0, 1 make one of two glyphs and one of a single glyph.
        for (next = first;
             next < glyphs->num_glyphs && glyphs->log_clusters[next] == glyphs->log_clusters[first]; ++next) {
          const PangoGlyphInfo& glyph = glyphs->glyphs[next];
          // An empty glyph isn't drawn, but its width still counts below.
          if (glyph.glyph != PANGO_GLYPH_EMPTY) {
            result.glyphs.push_back({glyph.glyph, cluster.advance + glyph.geometry.x_offset * ToUnits,
                                     -glyph.geometry.y_offset * ToUnits});
          }
          cluster.advance += glyph.geometry.width * ToUnits;
        }
        const int textIndex = runStart + glyphs->log_clusters[first];
        // The override isn't part of the caller's text, so it gets no cluster and doesn't move the
        // pen.
        if (overridden && std::string_view(shown.text).substr(textIndex).starts_with(RightToLeftOverride))
          continue;
        PangoRectangle ink;
        pango_glyph_string_extents_range(const_cast<PangoGlyphString*>(glyphs), first, next,
                                         run->item->analysis.font, &ink, nullptr);
        cluster.from = offset(textIndex);
        cluster.glyphCount = static_cast<std::uint32_t>(result.glyphs.size()) - cluster.firstGlyph;
        cluster.font = font;
        cluster.line = number;
        cluster.visible = ink.width > 0 && ink.height > 0;
        cluster.fromRight = fromRight;
        cluster.x = pen;
        cluster.ink = ToRect(ink);
        pen += cluster.advance;
        result.clusters.push_back(cluster);
      }
    }
    result.lines.push_back({offset(line->start_index), offset(line->start_index + line->length),
                            -result.lineDistance * static_cast<float>(number), pen,
                            line->resolved_dir == PANGO_DIRECTION_RTL});
    result.width = std::max(result.width, pen);
  } while (pango_layout_iter_next_line(lines));
  pango_layout_iter_free(lines);

  // Clusters that run from right to left were added last character first. The loop below takes the
  // end of a cluster from its successor and needs them in the order of the text: starts of 0, 1
  // and 3 in a line that ends at 5 get the ends 1, 3 and 5.
  std::stable_sort(result.clusters.begin(), result.clusters.end(),
                   [](const auto& one, const auto& two) { return one.from < two.from; });
  for (std::size_t i = 0; i < result.clusters.size(); ++i) {
    const TextLayout::Cluster& cluster = result.clusters[i];
    const bool last = i + 1 == result.clusters.size() || result.clusters[i + 1].line != cluster.line;
    result.clusters[i].to = last ? result.lines[cluster.line].to : result.clusters[i + 1].from;
  }
  return result;
}

// Leaves its font, colour and shifted origin set on the context, so a caller that goes on drawing
// has to restore them.
void Fonts::Draw(cairo_t* context, const TextLayout& layout, const TextLayout::Cluster& cluster, float factor,
                 Vector2 pen) const {
  PangoFont* font = library->used[cluster.font].get();
  cairo_scaled_font_t* scaled = pango_cairo_font_get_scaled_font(PANGO_CAIRO_FONT(font));
  if (!scaled) return;
  cairo_matrix_t matrix;
  cairo_scaled_font_get_font_matrix(scaled, &matrix);
  // The matrix already holds the size of the layout: 20 with a factor of 1.5 is drawn at 30
  // pixels.
  cairo_matrix_scale(&matrix, factor, factor);
  cairo_set_font_face(context, cairo_scaled_font_get_font_face(scaled));
  cairo_set_font_matrix(context, &matrix);
  cairo_font_options_t* options = cairo_font_options_create();
  cairo_scaled_font_get_font_options(scaled, options);
  cairo_set_font_options(context, options);
  cairo_font_options_destroy(options);
  cairo_set_source_rgb(context, 1, 1, 1);
  cairo_translate(context, pen.x, pen.y);
  for (std::uint32_t i = 0; i < cluster.glyphCount; ++i) {
    const TextLayout::Glyph& glyph = layout.glyphs[cluster.firstGlyph + i];
    // Pango sets this flag where no font has the character; an empty box takes its place.
    if (glyph.index & PANGO_GLYPH_UNKNOWN_FLAG) {
      const Rect& box = cluster.ink;
      // The stroke lies half on each side of its path, so the path is moved inwards to keep within
      // the ink. A box 20 pixels wide gets a line of 1.6 and a path from 0.8 to 19.2.
      const double line = std::max(1.0, box.width * factor * 0.08);
      cairo_set_line_width(context, line);
      cairo_rectangle(context, box.x * factor + line / 2, -box.Top() * factor + line / 2,
                      box.width * factor - line, box.height * factor - line);
      cairo_stroke(context);
    } else {
      // Cairo's y points down, that of the layout up.
      const cairo_glyph_t drawn{glyph.index, glyph.x * factor, -glyph.y * factor};
      cairo_show_glyphs(context, &drawn, 1);
    }
  }
}
