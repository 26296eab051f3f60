/*
 * Makes the game's own assets and hands them to an AssetHost: the card data, the texts in two
 * languages, the cards' pictures and the flags. The catalogue is made once and used for data,
 * labels and pictures alike, so their ids and names agree. The players' looks are drawn by chance
 * from a fixed seed, so the same catalogue gives the same pictures after a restart.
 */
#include "backend/assets/Assets.h"

#include "backend/assets/AssetHost.h"
#include "backend/catalogue/Catalogue.h"
#include "backend/pictures/AddOn.h"
#include "backend/pictures/Flags.h"
#include "backend/pictures/Pack.h"
#include "backend/pictures/Player.h"
#include "base/Json.h"
#include "base/Random.h"

namespace Backend {

namespace {

using namespace Pictures;

// The cards whose names have a translation.
constexpr std::pair<std::string_view, std::string_view> GermanLabels[] = {
    {"Iron Wall", "Eiserne Mauer"},
    {"Sharp Boots", "Scharfe Schuhe"},
    {"Eagle Eye", "Adlerauge"},
    {"Fresh Legs", "Frische Beine"},
    {"Second Wind", "Zweite Luft"},
    {"Sprint Drill", "Sprinttraining"},
    {"Tackling Circle", "Zweikampfkreis"},
    {"Five Touches", "Fünf Kontakte"},
    {"Extra Hour", "Sonderschicht"},
    {"Low Left", "Flach links"},
    {"Top Right", "Oben rechts"},
    {"Dead Centre", "Mitten durch"},
    {"The Stutter", "Der Verzögerte"},
    {"Counter-Attack", "Konter"},
    {"Offside Trap", "Abseitsfalle"},
    {"Overlap", "Hinterlaufen"},
    {"Long Throw", "Weiter Einwurf"},
    {"Notes from the Stand", "Tribünennotizen"},
    {"Old Friend in Town", "Alter Freund in der Stadt"},
    {"Opening Day", "Eröffnungstag"},
    {"Derby Night", "Derbynacht"},
    {"The Final, Left", "Das Finale, links"},
    {"The Final, Centre", "Das Finale, Mitte"},
    {"The Final, Right", "Das Finale, rechts"},
    {"Basic Pack", "Basis-Pack"},
    {"Standard Pack", "Standard-Pack"},
    {"Premium Pack", "Premium-Pack"},
    {"Starter Pack", "Starter-Pack"},
};

// A card with no translation gets no entry. Cards that share a label get one each: if card 12 is
// called "Overlap", "card_12" is "Hinterlaufen".
ValueDictionary GermanLabelsOf(const ValueList& cards) {
  ValueDictionary labels;
  for (const Value& value : cards) {
    const auto& card = value.As<ValueDictionary>();
    for (const auto& [english, german] : GermanLabels) {
      if (card["label"] == Value(english)) labels["card_" + std::to_string(card["id"].As<int>())] = german;
    }
  }
  return labels;
}

// The texts that hold the address of one of this server's pages.
constexpr std::pair<const char*, const char*> PageTexts[] = {
    {"signup.terms.show.conditions_url", "conditions"},
    {"signup.terms.show.privacy_url", "personal-data"},
    {"signup.optins.contest_url", "contest"},
    {"credits.contact_form_url", "contact"},
    {"velora_products.info_url", "kiosk"},
    {"store_hub.mega_online_pack.external_url", "kiosk"},
    {"store_hub.mega_online_pack.blister.external_url", "kiosk"},
    {"store_hub.mega_online_pack.box.external_url", "kiosk"},
};

// Adds the page addresses to the given texts and puts them all under the language. For "de", the
// text "signup.optins.contest_url" is the server's address followed by "/pages/de/contest".
std::string Texts(const std::string& language, const std::string& server, ValueDictionary texts = {}) {
  for (const auto& [key, page] : PageTexts) texts[key] = server + "/pages/" + language + "/" + page;
  for (const char* key : {"url.online_store", "url.project_website"}) texts[key] = server + "/pages/website";
  return Json::Write(ValueDictionary{{language, texts}});
}

struct Kit {
  const char *shirt, *second, *trim;
};
constexpr char Ink[] = "#22040F", Paper[] = "#FFF2DE", Vermilion[] = "#FF5429", Sky[] = "#8FD0FF",
               DarkSky[] = "#5AA9E6", Wine[] = "#5E1A3F";
constexpr Kit Kits[] = {{Vermilion, Paper, Ink}, {DarkSky, Ink, Paper}, {Ink, Paper, Sky},
                        {Paper, Vermilion, Ink}, {Wine, Sky, Paper},    {Paper, DarkSky, Ink},
                        {Vermilion, Ink, Paper}, {Sky, Wine, Paper}};
constexpr const char* HairColors[] = {Ink, Ink, Ink, "#5B2A14", "#8E3315", "#F2BE4A"};

// The clubs follow each other in the catalogue, and each wears its own kit.
class Photographer {
 public:
  // Expects a club's people one after another. A club that came back after another one would count
  // as new and take the next kit.
  std::string Take(const std::string& club) {
    if (club != latest) {
      latest = club;
      // Club 0 has kit 0 and pattern 0; club 8 has kit 0 again, but pattern 1. With eight kits and
      // seven patterns, a pair comes back only after 56 clubs. The count rises in the pattern's
      // line, so the kit has to be chosen before it.
      kit = &Kits[clubs % std::size(Kits)];
      pattern = static_cast<Pattern>(clubs++ % 7);
    }
    Player player;
    // Each draw moves the generator on, so adding, dropping or reordering one changes this picture
    // and those after it.
    player.skin = static_cast<Skin>(random.Below(5));
    player.hair = static_cast<Hair>(random.Below(8));
    player.hairColor = HairColors[random.Below(std::size(HairColors))];
    player.beard = random.Below(3) == 0;
    player.pattern = pattern;
    player.shirt = kit->shirt, player.second = kit->second, player.trim = kit->trim;
    player.tilt = random.Between(-5, 5);
    return player.Draw();
  }

 private:
  Random random{1863};
  std::string latest;
  std::size_t clubs = 0;
  const Kit* kit = nullptr;
  Pattern pattern{};
};

}  // namespace

Dictionary<std::string, std::string> CardPhotos(const Value& catalogue) {
  Dictionary<std::string, std::string> photos{{"cards/backs/0_0", DrawCardBack()}};
  Photographer photographer;
  for (const Value& value : catalogue.As<ValueDictionary>()["cards"].As<ValueList>()) {
    const auto& card = value.As<ValueDictionary>();
    const auto& type = card["type"].As<std::string>();
    const auto& slice = card["front"].As<ValueDictionary>();
    const auto& sheet = slice["slice_uid"].As<std::string>();
    // The sheet "pack_basic" gives "cards/pack_basic/0_0" and "virtual_packs/basic", as substr(5)
    // cuts off "pack_".
    if (sheet.starts_with("pack_")) {  // a whole card, which is also the pack that the player tears open
      for (const std::string& name : {"cards/" + sheet + "/0_0", "virtual_packs/" + sheet.substr(5)})
        photos[name] = DrawPack(sheet.substr(5));
      continue;
    }
    const bool isPerson = type == "player" || type == "trainer";
    // Only penalty cards are asked for a position; the others pass an empty target.
    const auto target = type == "penalty" ? card["strike_pos"].As<std::vector<int>>() : std::vector<int>();
    // The key is made of the sheet and the slice's place in it, so cards that share a slice share
    // one picture, the last one drawn.
    photos["evo/" + sheet + "/" + ToText(slice["slice_x_index"].As<int>()) + "_" +
           ToText(slice["slice_y_index"].As<int>())] =
        isPerson ? photographer.Take(sheet) : DrawAddOn(type, target);
  }
  return photos;
}

void AddAssets(AssetHost& host, const std::string& server) {
  const Value catalogue = Catalogue::Make();
  const auto& cards = catalogue.As<ValueDictionary>()["cards"].As<ValueList>();
  // Of the assets added here, only the card data is encrypted, so the host's key must be set by
  // now.
  host.AddFile("config/cards.json", Json::Write(catalogue), {.encrypted = true});
  const ValueDictionary labels{{"card_label", GermanLabelsOf(cards)}};
  // The texts hold the server's address, so a new address also changes this file's hash and name.
  host.AddFile("babel/de.json", Texts("de", server, {{"type", labels}}));
  host.AddFile("babel/en.json", Texts("en", server));
  host.AddBundle("players", CardPhotos(catalogue), ".svg");
  Dictionary<std::string, std::string> flags;
  for (const auto& [country, picture] : DrawFlags()) flags["country_flags/" + country] = picture;
  host.AddBundle("flags", flags, ".svg");
}

}  // namespace Backend
