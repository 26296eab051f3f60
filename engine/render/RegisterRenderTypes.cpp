/*
 * Tells the resources how to load textures, sprites and pictures, and the templates which elements
 * there are and which settings they take. A loader works in two steps: it reads the file and
 * returns a function that makes the finished object. Colour names are answered by the theme.
 */
#include <span>

#include "engine/RegisterTypes.h"
#include "engine/render/Backdrop.h"
#include "engine/render/Camera.h"
#include "engine/render/Cover.h"
#include "engine/render/Icon.h"
#include "engine/render/Label.h"
#include "engine/render/Material.h"
#include "engine/render/Picture.h"
#include "engine/render/Poster.h"
#include "engine/render/Sprite.h"
#include "engine/render/Surface.h"
#include "engine/render/Texture.h"
#include "engine/resources/Resources.h"
#include "engine/runtime/Runtime.h"
#include "engine/templates/Elements.h"

namespace {

// Loaders run on another thread, so the slow decoding happens here and the function returned finishes on the main
// thread.
template <class Finish>
auto ReadPixels(Finish finish) {
  return [finish](const Resources::File& file) {
    const std::string bytes = file.Bytes();
    // The first character decides, not the extension: text that begins with `<` is taken for SVG,
    // and the rest is decoded as pixels.
    const bool isVector = bytes.starts_with('<');
    auto pixels =
        isVector ? nullptr : std::make_shared<Pixels>(Pixels::Decode(std::as_bytes(std::span(bytes))));
    // The pixels are shared so that copying this function doesn't copy them. They are moved into
    // the texture, so it is good for one call only. SVG text is carried along and parsed only when
    // the function runs.
    return [finish, pixels, svg = isVector ? bytes : "", path = file.path] {
      return finish(pixels ? std::make_shared<Texture>(path, std::move(*pixels))
                           : std::make_shared<Texture>(Picture::Parse(svg, path)));
    };
  };
}

}  // namespace

void RegisterRenderTypes() {
  // Textures and sprites accept the same files, since an SVG becomes a texture that holds a
  // picture. The kind for `Picture` takes `.svg` alone, as it has no place for pixels.
  Resources::AddKind<Texture>({".png", ".jpg", ".svg"},
                              ReadPixels([](std::shared_ptr<Texture> texture) { return texture; }));
  Resources::AddKind<Sprite>({".png", ".jpg", ".svg"}, ReadPixels([](std::shared_ptr<Texture> texture) {
                               return Sprite::Of(std::move(texture));
                             }));
  Resources::AddKind<Picture>({".svg"}, [](const Resources::File& file) {
    return [svg = file.Bytes(), path = file.path] { return Picture::Parse(svg, path); };
  });
  // The runtime is asked for at each lookup rather than captured, so the names follow the theme of
  // whichever one is current.
  SetColorNames([](std::string_view name) { return Runtime::Current().System<Theme>().FindColor(name); });

  Elements::Setting("color", &Graphic::SetColor);
  // Gives the graphic a material of its own with this shader.
  Elements::Setting(
      "shader", +[](Graphic& graphic, const std::string& name) {
        graphic.SetMaterial(std::make_shared<Material>(name));
      });
  Elements::Setting("style", &Surface::SetStyle);
  Elements::Setting("enters", &Surface::SetEntrance);
  Elements::Setting("state", &Surface::ShowState);
  Elements::Setting("done", &Surface::SetDone);
  Elements::Setting("font", &Label::SetTextStyle);
  Elements::Setting("font-size", &Label::SetSize);
  Elements::Setting("align", &Label::SetAlign);
  Elements::Setting("vertical-align", &Label::SetVerticalAlign);
  Elements::Setting("wraps", &Label::SetWraps);
  Elements::Setting("overflow", &Label::SetOverflow);
  Elements::Setting("rich", &Label::SetRichText);
  Elements::Setting("text", &Label::SetText);
  Elements::Setting("icon", &Icon::SetPicture);
  Elements::Setting("icon-size", &Icon::SetSize);

  // This takes a vector picture only. `Poster::SetTexture` has no setting here; the `texture`
  // below belongs to `Floor`.
  Elements::Setting("picture", &Poster::SetPicture);
  Elements::Setting("rises", &Poster::SetRises);

  Elements::Setting("texture", &Floor::SetTexture);
  Elements::Setting("picture-size", &Floor::SetPictureSize);
  Elements::Setting("orthographic", &Camera::orthographic);
  Elements::Setting("height", &Camera::height);
  Elements::Setting("field-of-view", &Camera::fieldOfView);
  // The camera gets a class name but isn't added as an element like the types below.
  Class::Name<Camera>("Camera");

  Elements::Add<Surface>("Surface");
  Elements::Add<Label>("Label");
  Elements::Add<PlainLabel>("PlainLabel");
  Elements::Add<Icon>("Icon");
  Elements::Add<Poster>("Poster");
  // Covers and backdrops fill by default, while a floor gets no anchor here. Covers and floors
  // start with `hits` at `no`; a backdrop doesn't.
  Elements::Add<Cover>("Cover").Default("anchor", "fill").Default("hits", "no");
  Elements::Add<Floor>("Floor").Default("hits", "no");
  Elements::Add<Backdrop>("Backdrop").Default("anchor", "fill");
}
