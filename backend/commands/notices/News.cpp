/*
 * Stores articles as a kind with its words, and puts their texts together only when somebody reads
 * them, in his language. What a player has read is a single number: articles with a higher one are
 * unread. `PushSummary` compares the two and sends the counts with a teaser of the newest unread
 * article, after a login, when a season closes and when he marks all as read. `NewsAsHtml` renders
 * the page itself and leaves the read mark alone.
 */
#include "backend/commands/notices/News.h"

#include "backend/GameServer.h"
#include "backend/actions/Pages.h"
#include "backend/commands/standings/Standings.h"

// A few articles that every server begins with, and one for each season that has closed.
namespace Backend {

namespace {

// `words` fill the placeholders of the texts "news.KIND.title" and "news.KIND.text".
constexpr const char* Tables = R"(
  CREATE TABLE news (
    number INTEGER PRIMARY KEY,
    uid TEXT NOT NULL UNIQUE,
    day INTEGER NOT NULL,
    kind TEXT NOT NULL,
    words TEXT NOT NULL) STRICT;
)";

// Each word serves as both the uid and the kind of its article.
constexpr const char* FirstArticles[] = {"codes", "missions", "kick_off"};  // the oldest first
constexpr const char* LastRead = "news/last_read";                          // the fact: an article's number
constexpr int Shown = 20;                                                   // on the page, the newest

// Holds only a reference to the language, so that string has to outlive the article.
struct Article {
  Database::Row row;
  const std::string& language;

  std::string Part(const std::string& name) const {
    return Text(language, "news." + row.Text("kind") + "." + name, row.Json("words").As<ValueDictionary>());
  }
  std::string Date() const { return DayText({row.Int("day")}, language); }
};

// An article whose uid exists is left as it is, with its first day and number. That lets `AddNews`
// publish the first articles at every start without doubling them or making them unread.
void Publish(GameServer& server, const std::string& uid, Day day, const std::string& kind,
             const ValueDictionary& words = {}) {
  server.database.Run("INSERT OR IGNORE INTO news (uid, day, kind, words) VALUES (?, ?, ?, ?)",
                      {uid, day.number, kind, words});
}

void PushSummary(const Player& player) {
  Database& database = player.Server().database;
  // Without the fact he has read nothing, and everything above 0 is unread. With just the three
  // first articles, that gives a total of 3, 3 unread and "kick_off" as the teaser.
  const auto unread = database.Run("SELECT * FROM news WHERE number > ? ORDER BY number DESC",
                                   {player.Fact(LastRead).If<int>().value_or(0)});
  ValueDictionary summary{{"total", database.Number("SELECT count(*) FROM news")},
                          {"unread", static_cast<int>(unread.size())}};
  if (!unread.empty()) {
    const std::string language = player.Language();
    const Article newest{unread.front(), language};
    summary["teaser"] = ValueDictionary{{"article_uid", newest.row.Text("uid")},
                                        {"title", newest.Part("title")},
                                        {"date", newest.Date()},
                                        {"image_url", ""}};
  }
  player.Push("News.Update", summary);
}

void OnSeasonClosed(GameServer& server, const SeasonClosed& event) {
  // Counts from 1: a season two weeks after the first one is number 3.
  const int number = event.season.monday.Week() - server.Feature<Seasons>().First().monday.Week() + 1;
  Publish(server, "season/" + event.season.Uid(), event.season.Sunday(),
          event.winner ? "season" : "empty_season",
          {{"number", number}, {"winner", event.winner ? event.winner->Name() : ""}});
  // The article is stored in either case; only the push depends on events.
  if (!server.eventful) return;
  for (const Player& player : server.players.Connected()) PushSummary(player);
}

}  // namespace

std::string NewsAsHtml(GameServer& server, const std::string& language) {
  std::string page;
  for (const auto& row : server.database.Run("SELECT * FROM news ORDER BY number DESC LIMIT ?", {Shown})) {
    const Article article{row, language};
    page +=
        Html::Title(article.Part("title")) + Html::Paragraph(article.Date() + " – " + article.Part("text"));
  }
  return page;
}

void AddNews(GameServer& server) {
  server.database.Tables("news", {Tables});
  // A season's article bears its Sunday, so one dated from the running Monday on belongs to a
  // season that hasn't closed by today's date. SQLite gives the numbers of deleted last rows out
  // again: if 4 and 5 go, the next article is 4, and a player who had read up to 5 would never see
  // it as unread.
  if (server.database.Change("DELETE FROM news WHERE uid LIKE 'season/%' AND day >= ?",
                             {server.Feature<Seasons>().Running().monday.number}))
    for (const Player& player : server.players.People()) player.SetFact(LastRead, {});  // numbers come again
  for (const char* kind : FirstArticles) Publish(server, kind, server.timers.Today(), kind);
  server.On("News.MarkAllAsRead", [](Call& call) {
    // There is a highest number to find, as the first articles were published above. The summary
    // that follows has 0 unread and no teaser.
    call.player.SetFact(LastRead, call.server.database.Number("SELECT max(number) FROM news"));
    PushSummary(call.player);
    call.Answer();
  });
  server.events.On<SeasonClosed>([&server](const SeasonClosed& event) { OnSeasonClosed(server, event); });
  if (server.eventful)
    server.events.On<AfterReady>([](const AfterReady& event) { PushSummary(event.player); });
}

}  // namespace Backend
