/*
 * Tells the templates which elements and settings the user interface offers. `Elements::Setting`
 * ties a name to a setter, a field or a small function of a component. `Elements::Add` ties an
 * element's name to the components it consists of, with defaults written as text. The same setting
 * name may occur for several components, as `fill` does for images and sliders, so the component
 * type belongs to its meaning. `RegisterUiTypes` runs the three groups one after another.
 */
#include "engine/RegisterTypes.h"
#include "engine/render/Icon.h"
#include "engine/render/Label.h"
#include "engine/render/Picture.h"
#include "engine/render/Sprite.h"
#include "engine/render/Surface.h"
#include "engine/render/Texture.h"
#include "engine/templates/Elements.h"
#include "engine/ui/ArrowKeys.h"
#include "engine/ui/AspectFitter.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clip.h"
#include "engine/ui/FocusRing.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/KeyMarks.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/SceneInput.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/SizeFitter.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/VectorImage.h"

namespace {

// The values are written as for labels.
template <class C>
void SetAlignmentInWords() {
  // The enumerators are used as numbers: 0, 1 and 2 become 0, 0.5 and 1, so their values matter.
  // The plus sign turns the lambda into a plain function pointer, from which the component and
  // value types can be read.
  Elements::Setting(
      "align", +[](C& component, const TextAlign& align) {
        component.SetAlignment({static_cast<float>(align) / 2, component.Alignment().y});
      });
  // Turned round because y grows upwards: 0 becomes 1, the top, and 2 becomes 0. Each of the two
  // settings keeps the other's coordinate, so they can be applied in either order.
  Elements::Setting(
      "vertical-align", +[](C& component, const TextVerticalAlign& align) {
        component.SetAlignment({component.Alignment().x, 1 - static_cast<float>(align) / 2});
      });
}

void RegisterGraphics() {
  // Registered once on the base class `Graphic` rather than for each kind of picture.
  Elements::Setting("hits", &Graphic::SetCatchesHits);
  Elements::Setting("sprite", &Image::SetSprite);
  // `yes` replaces the sprite by the plain one, while `no` leaves whatever sprite is there and
  // doesn't clear it.
  Elements::Setting(
      "plain", +[](Image& image, const bool& plain) {
        if (plain) image.SetSprite(Image::Plain());
      });
  Elements::Setting("draw", &Image::SetDraw);
  Elements::Setting("fill", &Image::SetFill);
  Elements::Setting("fill-from", &Image::SetFillFrom);
  Elements::Setting("keeps-aspect", &Image::SetKeepsAspect);
  Elements::Setting("texture", &RawImage::SetTexture);
  Elements::Setting("picture", &VectorImage::SetPicture);
  Elements::Setting("keeps-aspect", &VectorImage::SetKeepsAspect);
  SetAlignmentInWords<VectorImage>();

  Elements::Add<Image>("Image");
  // The same component as `Image`; just the default makes the difference.
  Elements::Add<Image>("Plain").Default("plain", "yes");  // a surface in one colour
  Elements::Add<RawImage>("RawImage");
  Elements::Add<VectorImage>("VectorImage");
}

void RegisterGroups() {
  Elements::Setting("order", &Canvas::SetSortingOrder);
  Elements::Setting("in-world", &Canvas::SetInWorld);
  Elements::Setting("design-size", &Canvas::SetDesignSize);
  Elements::Setting("alpha", &CanvasGroup::SetAlpha);
  Elements::Setting("interactable", &CanvasGroup::SetInteractable);
  Elements::Setting("blocks-hits", &CanvasGroup::SetBlocksHits);
  Elements::Setting("spacing", &LayoutGroup::SetSpacing);
  Elements::Setting("padding", &LayoutGroup::SetPadding);
  SetAlignmentInWords<LayoutGroup>();
  Elements::Setting("reversed", &LayoutGroup::SetReversed);
  Elements::Setting("stretches", &LayoutGroup::SetStretchesAcross);
  Elements::Setting("cell", &GridLayoutGroup::SetCellSize);
  Elements::Setting("gap", &GridLayoutGroup::SetGap);
  Elements::Setting("stretch", &LayoutElement::SetStretch);
  Elements::Setting("ignored", &LayoutElement::SetIgnored);
  Elements::Setting("fits-width", &SizeFitter::SetFitsWidth);
  Elements::Setting("fits-height", &SizeFitter::SetFitsHeight);
  Elements::Setting("most", &SizeFitter::SetMost);
  Elements::Setting("ratio", &AspectFitter::SetRatio);
  Elements::Setting("fit", &AspectFitter::SetFit);
  Elements::Setting("collider-size", &BoxCollider::SetSize);

  Elements::Add<Canvas>("Canvas");
  // Also a plain `Canvas`, told apart from the element above by its default alone.
  Elements::Add<Canvas>("Space").Default("in-world", "yes");
  Elements::Add<CanvasGroup>("Group").Default("anchor", "fill");
  // Brings a canvas group along, so the settings for alpha, interaction and hits apply to a panel,
  // too.
  Elements::Add<Surface, CanvasGroup>("Panel").Default("style", "panel");
  Elements::Add<HorizontalLayoutGroup>("Row");
  Elements::Add<VerticalLayoutGroup>("Column");
  Elements::Add<GridLayoutGroup>("Grid");
  // The name in templates differs from that of the class; renaming one doesn't rename the other.
  Elements::Add<SceneInput>("EventSystem");
  // The ring has a canvas to itself, and so a sorting order that doesn't depend on the canvas of
  // the focused control.
  Elements::Add<Canvas, FocusRing>("FocusRing").Default("anchor", "fill").Default("order", "32");

  // Takes the types themselves, also those such as `LayoutElement` and `SizeFitter` that no
  // element above brings along.
  Class::Names<BoxCollider, Canvas, CanvasGroup, Clip, HorizontalLayoutGroup, VerticalLayoutGroup,
               LayoutElement, SizeFitter, AspectFitter>();
}

void RegisterControls() {
  Elements::Setting("interactable", &Selectable::SetInteractable);
  Elements::Setting("fill", &Slider::SetFill);
  // Goes to `SetSilently`, as the text of an input field does below: what a template gives is a
  // starting state, not a change by the player.
  Elements::Setting("value", &Slider::SetSilently);
  Elements::Setting("handle", &ScrollBar::SetHandle);
  Elements::Setting("direction", &ScrollBar::SetDirection);

  Elements::Setting("content", &ScrollView::SetContent);
  // These are bare fields without a setter. That is enough because `ScrollView` reads them afresh
  // whenever it moves its content.
  Elements::Setting("horizontal", &ScrollView::horizontal);
  Elements::Setting("vertical", &ScrollView::vertical);
  Elements::Setting("movement", &ScrollView::movement);
  Elements::Setting("wheel", &ScrollView::wheelSensitivity);
  // This one needs its setter, which also connects the bar's `Changed` signal; storing the bar
  // alone would leave it without effect on the content.
  Elements::Setting("vertical-bar", &ScrollView::SetVerticalBar);

  Elements::Setting("hint", &InputField::SetHint);
  Elements::Setting("masked", &InputField::SetMasked);
  Elements::Setting("types-ahead", &InputField::typesAhead);
  Elements::Setting("limit", &InputField::SetLimit);
  Elements::Setting("text", &InputField::SetSilently);

  Elements::Add<Surface, Label, Button>("Button").Default("style", "primary").Default("size", "600 144");
  // Has an icon instead of a label, so `Reach::MainButton` doesn't count it among the buttons that
  // take Return, whatever its style.
  Elements::Add<Surface, Icon, Button>("IconButton").Default("style", "second").Default("size", "176 144");
  Elements::Add<Surface, Toggle>("Toggle").Default("style", "toggle").Default("size", "236 104");
  Elements::Add<Surface, Slider>("Slider").Default("style", "slider").Default("size", "700 64");
  Elements::Add<Surface, InputField>("Input").Default("style", "input").Default("size", "800 128");
  Elements::Add<Surface, ScrollBar>("ScrollBar").Default("style", "track").Default("size", "24 600");
  // The image shows nothing, but it catches the pointer between the things on the content.
  Elements::Add<Image, Clip, ScrollView>("Scroll").Default("horizontal", "no");

  // Several of these are mere marks that other code looks up on a control: `PressGuard` asks for
  // `SpendsCoins`, and `Reach` for `ArrowGroup`, `EscapeKey` and `PointerOnly`.
  Class::Names<Button, ArrowGroup, EscapeKey, LeftKey, RightKey, BackKey, SpendsCoins, PointerOnly,
               MissingButton, Toggle, Slider, InputField, ScrollBar, ScrollView>();
}

}  // namespace

void RegisterUiTypes() {
  RegisterGraphics();
  RegisterGroups();
  RegisterControls();
}
