#include "backend/GameServer.h"
#include "backend/actions/Pages.h"
#include "backend/club/MatchPay.h"
#include "backend/club/Popups.h"
#include "backend/commands/Onboarding.h"
#include "backend/commands/shop/Shop.h"
#include "backend/pictures/Banner.h"
#include "base/Json.h"
#include "engine/device/Files.h"

// Announcements, each repeated until the player has seen it. They don't go through the outbox, where each login would
// add a copy.
namespace Backend {

namespace {

// Each has a "uid", and may have a "banner", the "page" that it links to, the fact that it comes "after" and the one
// that makes it needless ("unless"). Its texts stand under each language. Nobody is sent to the kiosk without need.
constexpr const char* File = "backend/pages/announcements.json";
constexpr const char* GaveUp = "gave_up";  // the fact: he gave up his latest match for coins

class Announcements {
 public:
  explicit Announcements(GameServer& server)
      : server(server), all(Json::Parse(Files::Read(File).value()).As<ValueList>()) {}

  // Sends one announcement at a time. The client reports it as seen when it opens.
  void TellNext(const Player& player) const {
    if (!IsPastTour(player) || !HasHadQuiet(player, BetweenNotices)) return;
    for (const Value& entry : all) {
      const auto& announcement = entry.As<ValueDictionary>();
      if (!IsForNow(announcement, player)) continue;
      player.Push("Announcement.Show", Describe(announcement, player.Language()));
      return NotePopup(player);
    }
  }

  void MarkSeen(const Player& player, const std::string& uid) const {
    const auto isIt = [&](const Value& entry) {
      return entry.As<ValueDictionary>().Get("uid") == Value(uid);
    };
    if (std::ranges::any_of(all, isIt)) player.SetFact(SeenFact(uid), true);
  }

 private:
  static bool IsForNow(const ValueDictionary& announcement, const Player& player) {
    const auto isFact = [&](const char* key, bool otherwise) {
      const auto* fact = announcement.Get(key).If<std::string>();
      return fact ? !player.Fact(*fact).IsNull() : otherwise;
    };
    return player.Fact(SeenFact(announcement["uid"].As<std::string>())).IsNull() && isFact("after", true) &&
           !isFact("unless", false) &&
           (announcement.Get("page") != Value("kiosk") || HasCodeForToday(player));
  }

  static std::string SeenFact(const std::string& uid) { return "announcements/" + uid; }

  ValueDictionary Describe(const ValueDictionary& announcement, const std::string& language) const {
    const auto& texts = announcement.At(language).As<ValueDictionary>();
    ValueDictionary message{{"uid", announcement.At("uid")}, {"title", texts.At("title")}};
    if (texts.Has("text")) message["text"] = texts.At("text");
    if (const auto* banner = announcement.Get("banner").If<std::string>())
      message["image_url"] = server.Address() + std::string(Pictures::Banners) + *banner;
    if (const auto* page = announcement.Get("page").If<std::string>())
      message["link"] =
          ValueDictionary{{"url", PageAddress(server, language, *page)}, {"label", texts.At("link")}};
    return message;
  }

  GameServer& server;
  const ValueList all;
};

}  // namespace

void AddAnnouncements(GameServer& server) {
  Announcements& announcements = server.Feature<Announcements>();
  server.On("Announcement.Seen", [&](Call& call) { announcements.MarkSeen(call.player, call.Text("uid")); });
  server.web.On(std::string(Pictures::Banners), [](const WebCall& call) -> WebReply {
    const auto banner = Pictures::DrawBanner(call.path.substr(Pictures::Banners.size()));
    return banner ? WebReply{200, *banner, "image/svg+xml"} : WebReply{404, "", "text/plain"};
  });
  if (!server.eventful) return;

  server.events.On<MatchEnded>([](const MatchEnded& event) {
    if (!event.match.friendly) event.own.player.SetFact(GaveUp, event.own.gaveUp ? Value(true) : Value());
  });
  // The tour has told him enough for now, so it counts as a popup.
  server.events.On<TourEnded>([](const TourEnded& event) { NotePopup(event.player); });
  server.events.On<CameHome>([&](const CameHome& event) { announcements.TellNext(event.player); });
}

}  // namespace Backend
