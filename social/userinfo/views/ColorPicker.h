#pragma once

#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "social/userinfo/EmblemController.h"

// The swatches of an emblem's layer, and the picker that each of them opens: a hexagon of hues around white, and a row
// of shades. Every choice shows on the emblem at once.
namespace UserInfo::Views::ColorPicker {

struct ColorTile {
  Vector2 position;
  Color color;
};
// The tiles of a field with this many rings, from its white centre outwards.
std::vector<ColorTile> ColorField(int rings);

struct ColorTileMapping : Qel::Mediation::ViewMapping {
  Field<Button> SelectOptionButton{this, "SelectOptionButton"};
  Field<Graphic> ColoredBackground{this, "ColoredBackground"};
};

class ColorTileView : public Qel::Mediation::Mapped<ColorTileMapping> {
 public:
  using Selected = Signal<Ref<ColorTileView>>;

  void Init(Selected& signal, const ColorTile& tile);  // the signal is the picker's, which outlives its tiles
  void ChangeShading(float intensity);
  void UpdateTileSelection() { selected->Dispatch(this); }
  void TakeKeyboard() { ui->SelectOptionButton->Select(); }
  Color originalTileColor;

 private:
  Selected* selected = nullptr;
};

struct ShadingTileMapping : Qel::Mediation::ViewMapping {
  Field<Button> SelectShadingButton{this, "SelectShadingButton"};
  Field<Graphic> ShadingTileBg{this, "ShadingTileBg"};
  Field<Object> ColorFieldMarker{this, "ColorFieldMarker"};  // on the shade in which the field is drawn
  Field<float> Intensity{this, "Intensity", 1.0f};
};

class ShadingTileView : public Qel::Mediation::Mapped<ShadingTileMapping> {
 public:
  using Selected = Signal<Ref<ShadingTileView>>;

  void Init(Selected& signal);
  float Intensity() const { return ui->Intensity; }
  bool IsBlack() const { return Intensity() == 0; }
  void SetColor(const Color& full);  // shows this tile's shade of the colour
  void RenderColorFieldMarker(bool on) { ui->ColorFieldMarker->SetActive(on); }
  void UpdateShadingSelection() { selected->Dispatch(this); }
  void TakeKeyboard() { ui->SelectShadingButton->Select(); }

 private:
  Selected* selected = nullptr;
};

struct ColorPickerMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Button> AcceptButton{this, "AcceptButton"}, DeclineButton{this, "DeclineButton"};
  Field<Button> CloseButton{this, "CloseButton"};
  Field<Graphic> PreviousColor{this, "PreviousColor"}, CurrentColor{this, "CurrentColor"};
  Field<Transform> ColorTilesWrapper{this, "ColorTilesWrapper"};
  Field<Object> ColorTilesHolder{this, "ColorTilesHolder"};  // its first child is the centre tile
  Field<Template> ColorTilePrefab{this, "ColorTilePrefab"};
  Field<Transform> ColorTileSelection{this, "ColorTileSelection"};
  Field<Transform> ShadingTileSelection{this, "ShadingTileSelection"};
  Fields<ShadingTileMapping> ShadingTiles{this, "ShadingTiles"};  // from bright to black
  Field<int> ColorCircleAmount{this, "ColorCircleAmount", 5};
};

// Made for one choice, and gone when it has slid out.
class ColorPickerView : public Qel::Mediation::Mapped<ColorPickerMapping> {
 public:
  Signal<Color> CloseSignal, AbortSignal, RenderPreviewSignal;
  ColorTileView::Selected SelectColorSignal;
  ShadingTileView::Selected SelectShadingSignal;

  void Init();
  void Show(const Color& previous);  // and chooses the nearest colour that the picker has
  void ConfirmColor() { Leave(CloseSignal, ui->CurrentColor->GetColor()); }
  void Abort() { Leave(AbortSignal, ui->PreviousColor->GetColor()); }

  void ChangeColorFieldShading(float intensity);
  void RenderPreviewColor(const Color& color);
  void RenderShadingButtons(const ColorTileView& tile);
  void RenderTileSelection(const Transform& tile);
  void RenderShadingSelection(const Transform& tile);
  void RenderColorfieldShadingMarker(const ShadingTileView& marked);

 private:
  void SelectClosest(const Color& color);
  void Leave(Signal<Color>& signal, Color color);

  std::vector<Ref<ColorTileView>> colorTiles;
  std::vector<Ref<ShadingTileView>> shadingTiles;
};

class ColorPickerMediator : public Qel::Mediation::Mediator {
  void OnRegister() override;
  void OnRemove() override { listeners.Clear(); }
  void OnShading(const Ref<ShadingTileView>& tile);
  void OnColor(const Ref<ColorTileView>& tile);
  void Preview();

  Ref<ColorTileView> currentColorTile;
  Ref<ShadingTileView> currentShadingTile;
  Ref<ShadingTileView> currentColorFieldMarker;  // the latest chosen shade that wasn't black
  Listeners listeners;
  Injected<ColorPickerView> View{this};
};

// One swatch. Its picker doesn't outlive it.
class ColorPickerHolder : public Qel::Mediation::ViewMapping {
 public:
  Field<Graphic> ColorImage{this, "ColorImage"};
  Field<Button> ColorPickerButton{this, "ColorPickerButton"};
  Field<Template> ColorPickerPopupPrefab{this, "ColorPickerPopupPrefab"};
  Signal<Color> ColorChangeSignal;

  void SetCurrentColor(const Color& color) { ColorImage->SetColor(color); }
  void Show() { SetActiveSelf(true); }
  void Hide();  // confirms what an open picker shows

  void Wake() override;
  void OnDestroy() override;

 private:
  void Open();
  void Confirm();
  void OnClosed(const Color& color);

  Ref<ColorPickerView> picker;
  Listeners listeners;
};

struct ColorsArrayMapping : Qel::Mediation::ViewMapping {
  Fields<ColorPickerHolder> ColorHolders{this, "ColorHolders"};
};

// A swatch for each colour of an option. What is picked is written into that option.
class ColorsArrayView : public Qel::Mediation::Mapped<ColorsArrayMapping> {
 public:
  void PostConstruct() override;
  void Render(OptionPointer option);  // or none

 private:
  void Store(int index, const Color& color);

  OptionPointer currentOption;
  Injected<EditEmblemSignals> Signals{this};
};

}  // namespace UserInfo::Views::ColorPicker
