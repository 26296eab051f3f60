// Shows cards of the catalogue as players see them, the first one large:
//
//   cardsheet FILE.png [ID …]
#include <iostream>
#include <span>

#include "assets/services/IAssetManager.h"
#include "backend/assets/Assets.h"
#include "backend/catalogue/Catalogue.h"
#include "base/Json.h"
#include "cards/composedcardrenderer/Bindings.h"
#include "cards/composedcardrenderer/behaviours/EngineUICardImage.h"
#include "core/localizers/CardLocalizer.h"
#include "core/services/teamlogo/TeamLogoResolver.h"
#include "core/services/tools/CardsParser.h"
#include "engine/inject/Context.h"
#include "engine/render/Picture.h"
#include "engine/scene/Scene.h"
#include "shell/GlobalBindings.h"
#include "shell/RegisterTypes.h"
#include "tools/Sheet.h"

namespace {

using Backend::CardPhotos;

// Made on the first call and kept until the program ends, so Photos and Fill read the same
// catalogue without building it twice.
const Value& Catalogue() {
  static const Value catalogue = Backend::Catalogue::Make();
  return catalogue;
}

// As if everything had been downloaded.
class Photos : public Assets::Services::IAssetManager {
 public:
  bool IsAvailable(const std::string& name) const override { return photos.Has(name); }
  void ClearCache() override {}
  void Forget(const std::string&) override {}
  void Reset() override {}

 protected:
  // Answers through done or failed before it returns: nothing is loaded in the background. The
  // texture is parsed anew for each request.
  void Request(std::type_index, const std::string& name, std::function<void(std::shared_ptr<void>)> done,
               std::function<void(std::exception_ptr)> failed) override {
    if (const std::string* svg = photos.Find(name))
      return done(std::make_shared<Texture>(Picture::Parse(*svg, name)));
    failed(std::make_exception_ptr(std::runtime_error("There is no picture " + name)));
  }

 private:
  const Dictionary<std::string, std::string> photos = CardPhotos(Catalogue());
};

struct SheetContext : Context {
  void MapBindings() override {
    GlobalBindings::Perform(*this);
    injector.Bind<Assets::Services::IAssetManager>().To<Photos>().AsSingleton();
    injector.Bind<Core::Services::TeamLogo::ITeamLogoResolver>()
        .To<Core::Services::TeamLogo::TeamLogoResolver>()
        .AsSingleton();
    injector.Bind<Core::Localizers::ICardLocalizer>().To<Core::Localizers::CardLocalizer>().AsSingleton();
    ComposedCardRenderer::Bindings::Perform(*this);
  }
};

// The rectangle is in the canvas's design units, 2560 by 1440, measured from the upper left
// corner.
void AddCard(Object& canvas, std::shared_ptr<Core::Models::Card> card, Rect place) {
  Object& object = Scene::Current().Create("Card", &canvas);
  PlaceAt(object, place.Corner());
  object.transform.SetSizeDelta(place.Size());
  object.Add<RawImage>();
  object.Add<ComposedCardRenderer::Behaviours::EngineUICardImage>()->SetCard(std::move(card));
}

void Fill(Object& canvas, std::vector<int> ids) {
  // The catalogue goes through its JSON text, because the parser takes text and gives back the
  // card models that SetCard needs.
  Core::Services::Tools::CardsParser parser(Json::Write(Catalogue()));
  int number = 0;
  for (const int id : ids) {
    const auto card = parser.Cards().Find([id](const auto& card) { return card->id() == id; });
    // This leaves DrawSheet before its picture step, so an unknown id saves no file and main ends
    // with 1.
    if (!card) throw std::invalid_argument("There is no card " + std::to_string(id) + ".");
    // Small cards fill three columns row by row. Number 5 has column 1 and row 1, so it lands at
    // 1580, 740. Six of them fit, as the second row ends at 1326 of 1440. For number 0 the column
    // is -1, but the large rectangle is taken instead.
    const float column = static_cast<float>((number - 1) % 3), row = static_cast<float>((number - 1) / 3);
    AddCard(canvas, card,
            number == 0 ? Rect{120, 110, 871, 1215} : Rect{1130 + column * 450, 110 + row * 630, 420, 586});
    ++number;
  }
}

}  // namespace

int main(int count, char** arguments) {
  // A first word with a dash is taken for an option, not for a file to write.
  if (count < 2 || *arguments[1] == '-') {
    std::cerr << "usage: cardsheet FILE.png [ID …]\n";
    return 2;
  }
  try {
    std::vector<int> ids;
    // A word that doesn't begin with a number throws here, before the engine starts.
    for (const char* id : std::span(arguments, count).subspan(2)) ids.push_back(std::stoi(id));
    if (ids.empty()) ids = {18, 1, 2, 3, 8, 40, 19};
    RegisterAllTypes();
    DrawSheet<SheetContext>(arguments[1], 1, [&](Object& canvas) { Fill(canvas, ids); });
    return 0;
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
