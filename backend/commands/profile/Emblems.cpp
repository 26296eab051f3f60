/*
 * Builds the emblem that messages show, lets a player edit his own, and keeps some icons locked
 * until he has earned them. A choice is stored as the fact `emblem_layers`, and `Describe` works
 * out the decoration anew each time. The table `Locks` serves three paths: `EditEmblem` shows what
 * is closed, `SaveEmblem` refuses it, and `CongratulateOnIcons` announces what is open after
 * events that may have opened it.
 */
#include "backend/catalogue/Emblems.h"

#include "backend/GameServer.h"
#include "backend/club/MatchPay.h"
#include "backend/commands/Achievements.h"
#include "backend/commands/match/Classic.h"
#include "backend/commands/profile/Details.h"
#include "backend/commands/standings/Standings.h"

// Only the player's own choices of an emblem are stored. Messages add the picture's address, the crown and the stars.
namespace Backend {

namespace {

constexpr int MostStars = 3, Brass = 0xF7C948, DarkBrass = 0xD8952A;
constexpr char PicturePath[] = "/emblems/ball.svg";

// Ties an icon to the key of the text that explains its lock and to a condition. The condition is
// computed at each question and its result isn't stored, so a lock can close again if the
// condition stops holding.
constexpr struct Lock {
  const char *option, *reason;
  bool (*isOpen)(const Player&);
} Locks[] = {
    {"icon_lion", "profile.locked.lion",
     [](const Player& player) {
       // Wins of both modes count together: 6 classic and 4 head to head open the lion.
       return CareerOf(player, Mode::Classic).won + CareerOf(player, Mode::HeadToHead).won >= 10;
     }},
    {"icon_castle", "profile.locked.castle",
     [](const Player& player) { return player.BestLevel(Mode::HeadToHead) >= 5; }},
    {"icon_crown", "profile.locked.crown", [](const Player& player) { return DivisionsWon(player) > 0; }},
};

// Null means that the option may be chosen, because it has no lock or its condition holds.
const Lock* ClosedLock(const Player& player, const Value& option) {
  const auto lock = std::ranges::find(Locks, option.As<std::string>(), &Lock::option);
  // The test for the end must come first, for `isOpen` can't be read past the last lock.
  return lock == std::end(Locks) || lock->isOpen(player) ? nullptr : lock;
}

// The option that the emblem has for a layer, or null.
const ValueDictionary* LayerOf(const ValueDictionary& emblem, std::string_view uid) {
  // The result points into `emblem`, so it is valid only while that dictionary lives unchanged.
  for (const Value& entry : emblem.At("layers").As<ValueList>()) {
    const auto& layer = entry.As<ValueDictionary>();
    if (layer.At("uid") == Value(uid)) return &layer.At("option").As<ValueDictionary>();
  }
  return nullptr;
}

// The option is a copy, so the address never gets into the catalogue's entry or the stored choice.
ValueDictionary Addressed(GameServer& server, ValueDictionary option) {
  if (option.At("uid") == Value(Catalogue::PictureIcon)) option["url"] = server.Address() + PicturePath;
  return option;
}

ValueDictionary Describe(const Player& player, const ValueDictionary& chosen) {
  ValueList layers;
  const auto add = [&](const char* uid, const ValueDictionary& option) {
    layers.Add(ValueDictionary{{"uid", uid}, {"option", Addressed(player.Server(), option)}});
  };
  // Fixes the order of the layers whatever order they were stored in. A layer that wasn't chosen
  // is left out.
  for (const char* uid : {"background", "icon", "shape"})
    if (const ValueDictionary* option = LayerOf(chosen, uid)) add(uid, *option);
  // The crown takes the place of the stars. Without it, 5 divisions won give `deco_stars3`, 1
  // gives `deco_stars1`, and none gives no decoration.
  const int stars = std::min(DivisionsWon(player), MostStars);
  const std::string deco = WearsCrown(player) ? "deco_crown"
                           : stars            ? "deco_stars" + std::to_string(stars)
                                              : "";
  if (!deco.empty()) add("deco", {{"uid", deco}, {"colors", std::vector{DarkBrass, Brass}}});
  return {{"layers", std::move(layers)}};
}

void EditEmblem(Call& call) {
  const Player& player = call.player;
  ValueList layers;
  for (const char* uid : {"background", "icon", "shape"}) {
    ValueList items;
    for (const ValueDictionary& option : Catalogue::EmblemOptions(uid)) {
      // A closed option is still sent, with the reason in the player's language, so that he sees
      // what he can earn.
      const Lock* lock = ClosedLock(player, option.At("uid"));
      ValueDictionary item{{"option", Addressed(call.server, option)}, {"locked", lock != nullptr}};
      if (lock) item["locked_reason"] = player.Text(lock->reason);
      items.Add(std::move(item));
    }
    layers.Add(ValueDictionary{{"uid", uid}, {"items", std::move(items)}});
  }
  call.Answer({{"emblem", Describe(player, player.Emblem())}, {"editable_layers", std::move(layers)}});
}

void SaveEmblem(Call& call) {
  const Player& player = call.player;
  // An icon may be missing, but not a background or a shape.
  const auto emblem = Catalogue::EmblemOfLayers(call.request.Get("layers"));
  if (!emblem || !LayerOf(*emblem, "background") || !LayerOf(*emblem, "shape")) Refuse("account.bad_emblem");

  // Kept in a variable because `worn` points into it.
  const ValueDictionary former = player.Emblem();
  const ValueDictionary *icon = LayerOf(*emblem, "icon"), *worn = LayerOf(former, "icon");
  // Only a change of icon is checked against the locks. Whoever wears an icon whose lock has
  // closed since can still save it with another background, but can't come back to it after
  // changing it.
  const bool isNew = icon && !(worn && worn->At("uid") == icon->At("uid"));
  if (isNew && ClosedLock(player, icon->At("uid"))) Refuse("profile.locked.refusal");

  // Stored before the calls below, so that whoever reads the emblem while they run finds the new
  // one.
  player.SetFact("emblem_layers", emblem->At("layers"));
  player.PushUser();
  call.server.events.Tell(LooksChanged{player});
  call.Answer({{"emblem", Describe(player, *emblem)}});
}

// Goes through all the icons that are open now, not just those opened by the present event. The
// key is therefore made from the icon alone and is the same at each call.
void CongratulateOnIcons(const Player& player) {
  if (!player.Server().eventful) return;
  for (const ValueDictionary& option : Catalogue::EmblemOptions("icon")) {
    const auto& uid = option.At("uid").As<std::string>();
    const auto lock = std::ranges::find(Locks, uid, &Lock::option);
    // An icon without a lock was never earned, so it is passed over.
    if (lock == std::end(Locks) || !lock->isOpen(player)) continue;
    Achieve(player, {.key = "emblem/" + uid,
                     .type = "emblem_option",
                     .emblemOption = {{"layer", "icon"}, {"option", option}},
                     .obtrusive = uid == "icon_crown"});
  }
}

}  // namespace

// Joins the server after the details, which have to count a match first.
void AddEmblems(GameServer& server) {
  server.On("Me.EditEmblem", EditEmblem);
  server.On("Me.SaveEmblem", SaveEmblem);
  server.web.On(PicturePath, [](const WebCall&) {
    return WebReply{200, Catalogue::DrawPictureIcon(), "image/svg+xml", {}};
  });

  // The right side is evaluated first, so it still reads the bare choice before the full
  // description replaces it.
  server.events.On<DescribingUser>([](const DescribingUser& event) {
    event.user["emblem"] = Describe(event.player, event.user.At("emblem").As<ValueDictionary>());
  });
  // Each of the three events below can open a lock: a match the lion, a level the castle, and the
  // close of a season the crown.
  server.events.On<MatchEnded>([](const MatchEnded& event) { CongratulateOnIcons(event.own.player); });
  server.events.On<LevelReached>([](const LevelReached& event) { CongratulateOnIcons(event.player); });
  server.events.On<SeasonClosed>([](const SeasonClosed& event) {
    for (const Standing& standing : event.people) {
      if (standing.rank != 1) continue;
      standing.player.PushUser();  // with his new star
      CongratulateOnIcons(standing.player);
    }
  });
}

}  // namespace Backend
