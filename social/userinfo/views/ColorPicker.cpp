/*
 * Lets a player pick a colour as a hue from a hexagonal field and a shading from a row of tiles. A
 * clicked tile raises a signal of the view, the mediator remembers the choice and tells the view
 * what to redraw, and the product of hue and intensity goes out as a preview. ColorPickerHolder is
 * the swatch that opens the picker and passes on both previews and the final colour.
 * ColorsArrayView ties a row of swatches to the colours of an option and writes each change back
 * into it.
 */
#include "social/userinfo/views/ColorPicker.h"

#include "engine/scene/Scene.h"
#include "engine/ui/ArrowKeys.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/ui/ColorHelper.h"
#include "framework/ui/EngineFactory.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"

namespace UserInfo::Views::ColorPicker {

using namespace Qel::UI;

namespace {

// Steps between neighbouring tiles: X along a row, Y from row to row, with each row shifted by
// half of X.
constexpr float ColorTileOffsetX = 1045.36f, ColorTileOffsetY = 901.55f;

// The intensity may exceed 1: SelectClosest uses that to scale a dark colour up to its full hue.
// Alpha always becomes 1.
Color Shaded(const Color& color, float intensity) {
  return {color.r * intensity, color.g * intensity, color.b * intensity, 1};
}

// Also makes the tile the one where the Tab key enters its group.
void MarkTile(Transform& marker, const Transform& tile) {
  marker.SetLocalPosition(tile.LocalPosition());
  if (auto* group = tile.GetObject().GetInParents<ArrowGroup>()) group->current = &tile.GetObject();
}

// The tile with the smallest distance; among equals the first.
template <class Tile, class Distance>
Tile& Nearest(const std::vector<Ref<Tile>>& tiles, Distance distance) {
  // The tiles must not be empty, because the result of the search is dereferenced unchecked.
  return **std::ranges::min_element(tiles, {}, [&](const Ref<Tile>& tile) { return distance(*tile); });
}

}  // namespace

// The corners run blue, cyan, green, yellow, red, magenta, and every side blends its two corners.
std::vector<ColorTile> ColorField(int rings) {
  // The three steps add up to zero, so walking a side ends exactly at the next corner: right * k +
  // upLeft * k equals downLeft * -k, the cyan corner.
  const Vector2 right{ColorTileOffsetX, 0}, upLeft{-ColorTileOffsetX / 2, ColorTileOffsetY},
      downLeft{-ColorTileOffsetX / 2, -ColorTileOffsetY};
  // The white centre comes first; ring k then adds 6 corners and 6 * (k - 1) tiles between them.
  // Two rings make 1 + 6 + 12 = 19 tiles.
  std::vector<ColorTile> tiles{{{0, 0}, Color::White}};
  const auto add = [&](Vector2 position, float r, float g, float b) {
    tiles.push_back({position, {r, g, b, 1}});
  };
  for (int ring = 1; ring <= rings; ++ring) {
    // t is the share of white and falls to 0 at the outermost ring. With 4 rings, the blue corner
    // of ring 1 is (0.75, 0.75, 1) and that of ring 4 is (0, 0, 1). One channel is 1 in every
    // tile, which leaves darkness to the shading.
    const float k = static_cast<float>(ring), n = static_cast<float>(rings), t = 1 - k / n;
    const Vector2 blue = right * k, green = upLeft * k, red = downLeft * k;
    add(blue, t, t, 1);
    add(blue * -1, 1, 1, t);
    add(green, t, 1, t);
    add(green * -1, 1, t, 1);
    add(red, 1, t, t);
    add(red * -1, t, 1, 1);
    // s rises from t towards 1 along the side. In ring 2 of 2, t is 0 and the only step has s =
    // 0.5, so the tile between blue and cyan is (0, 0.5, 1).
    for (int step = 1; step < ring; ++step) {
      const float j = static_cast<float>(step), s = t + j / n;
      add(blue + upLeft * j, t, s, 1);
      add(blue + downLeft * j, s, t, 1);
      add(green + downLeft * j, s, 1, t);
      add(green + right * j, t, 1, s);
      add(red + right * j, 1, t, s);
      add(red + upLeft * j, 1, s, t);
    }
  }
  return tiles;
}

void ColorTileView::Init(Selected& signal, const ColorTile& tile) {
  // Only the address is kept, so the signal has to outlive the tile.
  selected = &signal;
  originalTileColor = tile.color;
  GetTransform().SetLocalPosition({tile.position.x, tile.position.y, 0});
  UIHelper::DetectClick(*ui->SelectOptionButton, {this, &ColorTileView::UpdateTileSelection});
}

void ColorTileView::ChangeShading(float intensity) {
  // Starts from the original colour each time; shading the displayed one would darken it further
  // with every change.
  ui->ColoredBackground->SetColor(Shaded(originalTileColor, intensity));
}

void ShadingTileView::Init(Selected& signal) {
  selected = &signal;
  RenderColorFieldMarker(false);
  UIHelper::DetectClick(*ui->SelectShadingButton, {this, &ShadingTileView::UpdateShadingSelection});
}

void ShadingTileView::SetColor(const Color& full) { ui->ShadingTileBg->SetColor(Shaded(full, Intensity())); }

void ColorPickerView::Init() {
  UIHelper::DetectClick(*ui->AcceptButton, {this, &ColorPickerView::ConfirmColor});
  UIHelper::DetectClick(*ui->DeclineButton, {this, &ColorPickerView::Abort});
  UIHelper::DetectClick(*ui->CloseButton, {this, &ColorPickerView::Abort});

  Object& holder = *ui->ColorTilesHolder;
  for (const ColorTile& tile : ColorField(ui->ColorCircleAmount)) {
    // The first tile takes over the child that the holder already has, so the holder must contain
    // one. The others are created from the prefab.
    Object& object = colorTiles.empty() ? *holder.Children().front()
                                        : ViewHelper::AddChild(&holder.transform, ui->ColorTilePrefab);
    colorTiles.push_back(object.Add<ColorTileView>());
    colorTiles.back()->Init(SelectColorSignal, tile);
  }
  // The widest row has 2 * rings + 1 tiles, and 1 / rings adds some margin. Four rings give 1 /
  // (0.25 + 8 + 1), about 0.108. With no rings the scale would become 0.
  const float rings = static_cast<float>(ui->ColorCircleAmount), scale = 1 / (1 / rings + 2 * rings + 1);
  ui->ColorTilesWrapper->SetLocalScale({scale, scale, scale});

  for (const auto& tile : ui->ShadingTiles) {
    shadingTiles.push_back(tile->AddView<ShadingTileView>());
    shadingTiles.back()->Init(SelectShadingSignal);
  }
}

void ColorPickerView::Show(const Color& previous) {
  ui->PreviousColor->SetColor(previous);
  SelectClosest(previous);
  Transition::FromRight.In(*ui->Dialog)->Play();
}

// Splits the colour into brightness and full hue and selects the nearest tile for each. (0.4, 0.2,
// 0) has brightness 0.4 and the hue (1, 0.5, 0). Black has no hue and would divide by zero, so it
// counts as white. For black the last shading but one is selected first, which takes at least two
// shading tiles and expects black at the end.
void ColorPickerView::SelectClosest(const Color& color) {
  const float brightness = std::max({color.r, color.g, color.b});
  const Color full = brightness > 0 ? Shaded(color, 1 / brightness) : Color::White;
  ColorTileView& hue = Nearest(colorTiles, [&](const ColorTileView& tile) {
    const Color& own = tile.originalTileColor;
    return std::hypot(own.r - full.r, own.g - full.g, own.b - full.b);
  });
  ShadingTileView& shade = Nearest(
      shadingTiles, [&](const ShadingTileView& tile) { return std::abs(tile.Intensity() - brightness); });

  // Selecting a hue replaces a black shading, since black shows no hue. So black is selected after the hue.
  (shade.IsBlack() ? *shadingTiles[shadingTiles.size() - 2] : shade).UpdateShadingSelection();
  hue.UpdateTileSelection();
  if (shade.IsBlack()) shade.UpdateShadingSelection();
  shade.IsBlack() ? shade.TakeKeyboard() : hue.TakeKeyboard();
}

// The dialog is locked before the signal goes out, so no further click can accept or decline while
// it slides away. The object is destroyed only after the transition, when the holder has already
// let go of it in OnClosed.
void ColorPickerView::Leave(Signal<Color>& signal, Color color) {
  ui->Dialog->SetInteractable(false);
  signal.Dispatch(color);
  Transition::FromRight.Out(*ui->Dialog)->Play(lifetime, [this] { GetObject().Destroy(); });
}

void ColorPickerView::ChangeColorFieldShading(float intensity) {
  for (const auto& tile : colorTiles) tile->ChangeShading(intensity);
}

void ColorPickerView::RenderPreviewColor(const Color& color) {
  ui->CurrentColor->SetColor(color);
  RenderPreviewSignal.Dispatch(color);
}

void ColorPickerView::RenderShadingButtons(const ColorTileView& tile) {
  for (const auto& shade : shadingTiles) shade->SetColor(tile.originalTileColor);
}

void ColorPickerView::RenderTileSelection(const Transform& tile) { MarkTile(*ui->ColorTileSelection, tile); }

void ColorPickerView::RenderShadingSelection(const Transform& tile) {
  MarkTile(*ui->ShadingTileSelection, tile);
}

void ColorPickerView::RenderColorfieldShadingMarker(const ShadingTileView& marked) {
  for (const auto& shade : shadingTiles) shade->RenderColorFieldMarker(shade.Get() == &marked);
}

void ColorPickerMediator::OnRegister() {
  listeners.Register(View->SelectColorSignal, this, &ColorPickerMediator::OnColor)
      .Register(View->SelectShadingSignal, this, &ColorPickerMediator::OnShading)
      .AddAll();
  View->Init();
}

// Black becomes the current shading but leaves the field and its marker alone, since a black field
// would show no hues. After a shading of 0.6 and then black, the preview is black while the field
// stays at 0.6, and the next hue chosen returns to 0.6.
void ColorPickerMediator::OnShading(const Ref<ShadingTileView>& tile) {
  currentShadingTile = tile;
  if (!tile->IsBlack()) {
    currentColorFieldMarker = tile;
    View->ChangeColorFieldShading(tile->Intensity());
    View->RenderColorfieldShadingMarker(*tile);
  }
  Preview();
}

void ColorPickerMediator::OnColor(const Ref<ColorTileView>& tile) {
  if (currentColorFieldMarker) currentShadingTile = currentColorFieldMarker;  // black shows no hue
  currentColorTile = tile;
  View->RenderShadingButtons(*tile);
  View->RenderTileSelection(tile->GetTransform());
  Preview();
}

// White and full intensity stand in for a choice not made yet, as when SelectClosest selects the
// shading before the hue.
void ColorPickerMediator::Preview() {
  if (currentShadingTile) View->RenderShadingSelection(currentShadingTile->GetTransform());
  View->RenderPreviewColor(Shaded(currentColorTile ? currentColorTile->originalTileColor : Color::White,
                                  currentShadingTile ? currentShadingTile->Intensity() : 1));
}

void ColorPickerHolder::Wake() {
  UIHelper::DetectClick(*ColorPickerButton, {this, &ColorPickerHolder::Open});
}

void ColorPickerHolder::Open() {
  if (picker) return;
  // Closes the pickers of other swatches. They open in the same spot, so one would stay hidden below this one.
  for (ColorPickerHolder* swatch : GetObject().GetScene().FindAll<ColorPickerHolder>()) swatch->Confirm();
  picker = &EngineFactory::Create<ColorPickerView>(ColorPickerPopupPrefab.Get());
  // Previews leave through the same signal as the final colour, so a listener such as
  // ColorsArrayView hears each step and can't tell which one is last. Registered before Show,
  // which already selects tiles.
  listeners.Register(picker->RenderPreviewSignal, ColorChangeSignal)
      .Register(picker->AbortSignal, this, &ColorPickerHolder::OnClosed)
      .Register(picker->CloseSignal, this, &ColorPickerHolder::OnClosed)
      .AddAll();
  picker->Show(Color(ColorImage->GetColor()));  // a copy: the previews change the swatch
}

// Clears `picker` before it reports the colour: a listener may hide this swatch, which would confirm the picker again.
void ColorPickerHolder::OnClosed(const Color& color) {
  listeners.Clear();
  picker = nullptr;
  if (ColorPickerButton->IsUsable()) ColorPickerButton->Select();
  ColorChangeSignal.Dispatch(color);
}

// An open picker is confirmed rather than aborted, so the colour chosen in it is kept.
void ColorPickerHolder::Hide() {
  SetActiveSelf(false);
  Confirm();
}

void ColorPickerHolder::Confirm() {
  if (picker) picker->ConfirmColor();
}

// Unlike Hide, this reports no colour: the listeners go first, and the picker is destroyed without
// being confirmed.
void ColorPickerHolder::OnDestroy() {
  listeners.Clear();
  if (picker) picker->GetObject().Destroy();
}

void ColorsArrayView::PostConstruct() {
  // Each listener captures its own index, which is how Store knows the place of the colour in the
  // list.
  for (int i = 0; i < ui->ColorHolders.Count(); ++i)
    ui->ColorHolders[i]->ColorChangeSignal.AddListener(lifetime,
                                                       [this, i](const Color& color) { Store(i, color); });
  Render(nullptr);
}

// Shows one swatch per colour: with 2 colours and 4 swatches the last two are hidden, and without
// an option the whole object is switched off. The list is a copy, so it stays unchanged if hiding
// a swatch confirms its picker and calls Store. By then currentOption is the new one, and Store
// ignores the index of a hidden swatch because it lies past the end.
void ColorsArrayView::Render(OptionPointer option) {
  currentOption = std::move(option);
  const std::vector<int> colors = currentOption ? currentOption->colors() : std::vector<int>();
  for (int i = 0; i < ui->ColorHolders.Count(); ++i) {
    ColorPickerHolder& swatch = *ui->ColorHolders[i];
    if (i >= std::ssize(colors)) {
      swatch.Hide();
      continue;
    }
    // The model keeps colours as int, so one with the top bit set is negative there. The cast to
    // 32 unsigned bits keeps the bits, and Store casts back the same way.
    swatch.SetCurrentColor(ColorHelper::HexColor(static_cast<std::uint32_t>(colors[i])));
    swatch.Show();
  }
  GetObject().SetActive(!colors.empty());
}

void ColorsArrayView::Store(int index, const Color& color) {
  if (currentOption && index < std::ssize(currentOption->colors())) {
    // Changes a copy and sets the whole list, so the model receives the new colours through Set.
    // The signal below goes out even if there was nothing to store.
    std::vector<int> colors = currentOption->colors();
    colors[index] = static_cast<int>(ColorHelper::Hex(color));
    currentOption->Set("colors", std::move(colors));
  }
  Signals->ColorsUpdateSignal.Dispatch();
}

}  // namespace UserInfo::Views::ColorPicker
