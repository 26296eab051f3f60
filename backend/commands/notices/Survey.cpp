/*
 * Asks each player one question on a web page and records his first answer. He gets a row with a
 * random key when he is welcomed, and that key in the page's address tells `Visit` who is calling.
 * The page offers a link for each answer, which leads back to the same path with the answer added.
 * Whether `answer` is still NULL decides between the question and the thanks, and the event told
 * on answering is what gets him paid.
 */
#include "backend/commands/notices/Survey.h"

#include "backend/GameServer.h"
#include "backend/Secrets.h"
#include "backend/actions/Pages.h"

namespace Backend {

namespace {

constexpr const char* Tables = R"(
  CREATE TABLE survey (
    player TEXT PRIMARY KEY REFERENCES players ON DELETE CASCADE,
    key TEXT NOT NULL UNIQUE,
    answer TEXT) STRICT;
)";

constexpr const char* Path = "/survey";
// These are stored as they stand and also name their texts, and `Visit` accepts no others.
constexpr const char* Answers[] = {"collecting", "classic", "head_to_head", "cups"};

// `Question` appends the answer to this, so the query has to stay at the end.
std::string Address(const GameServer& server, const std::string& key, const std::string& language) {
  return server.Address() + Path + "?key=" + key + "&locale=" + language;
}

bool HasAnswered(const Player& player) {
  return player.Server().database.Number("SELECT answer IS NOT NULL FROM survey WHERE player = ?",
                                         {player.uid});
}

std::string Question(const GameServer& server, const std::string& key, const std::string& language) {
  std::string page = Html::Title(Text(language, "survey.question")) +
                     Html::Paragraph(Text(language, "survey.reward", {{"coins", SurveyCoins}}));
  for (const std::string answer : Answers)
    page += Html::Link(Text(language, "survey.answers." + answer),
                       Address(server, key, language) + "&answer=" + answer);
  return page;
}

std::string Thanks(const std::string& language) {
  return Html::Title(Text(language, "survey.thanks")) + Html::Paragraph(Text(language, "survey.counted")) +
         Html::Link(Text(language, "survey.back"), "message:close-view");
}

// An unknown key gets 404. A missing or unknown answer just shows the question, and a second
// answer changes nothing: "cups" after "classic" leaves "classic".
WebReply Visit(GameServer& server, const WebCall& call) {
  const std::string key = call.query.Get("key"), answer = call.query.Get("answer");
  const auto row = server.database.First("SELECT player FROM survey WHERE key = ?", {key});
  if (!row) return {404, "", "text/plain"};
  const Player player(server, row->Text("player"));
  if (std::ranges::count(Answers, answer) && !HasAnswered(player)) {
    // The answer and its event belong to one attempt, because the daily task pays on that event.
    // If the attempt fails, he gets an error instead of thanks.
    const auto failure = server.Attempt([&] {
      server.database.Run("UPDATE survey SET answer = ? WHERE player = ?", {answer, player.uid});
      server.events.Tell(SurveyAnswered{player});
    });
    if (failure) return {500, "", "text/plain"};
  }
  const std::string language = PageLanguage(call.query.Get("locale"));
  // Reads the state anew, so the visit that answers already shows the thanks, and so does each
  // later one.
  return {200, HasAnswered(player) ? Thanks(language) : Question(server, key, language), Html::Type};
}

}  // namespace

// Relies on the row from `Welcome`; without it, `value()` throws.
std::string SurveyAddress(const Player& player, const std::string& locale) {
  const auto row = player.Server().database.First("SELECT key FROM survey WHERE player = ?", {player.uid});
  return Address(player.Server(), row.value().Text("key"), PageLanguage(locale));
}

void AddSurvey(GameServer& server) {
  server.database.Tables("survey", {Tables});
  // A plain insert, which fails if the player already has a row, so his key never changes here.
  server.players.Welcome("survey", [](const Player& player) {
    player.Server().database.Run("INSERT INTO survey (player, key) VALUES (?, ?)",
                                 {player.uid, RandomText(24)});
  });
  server.On("Survey.Summary", [](Call& call) {
    call.Answer({{"survey_exists", true},
                 {"user_participated", HasAnswered(call.player)},
                 {"reward_coins", SurveyCoins}});
  });
  server.web.On(Path, [&server](const WebCall& call) { return Visit(server, call); });
}

}  // namespace Backend
