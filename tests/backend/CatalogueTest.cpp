/*
 * Checks the generated catalogue for completeness and balance. All reads the cards through the
 * game's own parser, and the tests compare them with the known types, the picture files and each
 * other. The fixture then plays simplified matches between the clubs and counts goals and points,
 * and the last test does the same for penalties by comparing every striker with every keeper. The
 * paths of the pictures are relative, so the tests have to run in the folder that contains the
 * resources.
 */
#include "backend/catalogue/Catalogue.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <map>
#include <set>

#include "backend/catalogue/Emblems.h"
#include "base/Json.h"
#include "core/services/tools/CardsParser.h"

using namespace Core::Models;

namespace {

using Cards = List<std::shared_ptr<Card>>;

const Cards& All() {
  // Built once at the first call and kept, so the returned reference stays valid and all tests see
  // the same card objects.
  static Core::Services::Tools::CardsParser parser(Json::Write(Backend::Catalogue::Make()));
  return parser.Cards();
}

// Collects what the given getter returns for all cards and expects each word among it. Values that
// are not among the words go unnoticed.
template <class Words, class Read>
void ExpectEach(const Words& words, Read read) {
  std::set<std::string> found;
  for (const auto& card : All()) found.insert(((*card).*read)());
  for (const auto word : words) EXPECT_TRUE(found.contains(std::string(word))) << word;
}

TEST(Catalogue, HasEveryKindOfCardWithItsPictures) {
  EXPECT_EQ(All().Count(), 600 + 4);  // and the cards that represent packs
  ExpectEach(CardType::All, &Card::type);
  ExpectEach(CardType::SubType::All, &Card::sub_type);
  ExpectEach(CardCategory::All, &Card::category);
  for (const auto& card : All()) {
    const auto logo = "resources/TeamLogos/" + card->team_uid() + ".svg";
    const auto icon = "resources/Core/CardCategoryIcons/cardCategoryIcon--" + card->category() + ".svg";
    // Only cards with a team need a logo, but every card needs the icon of its category.
    EXPECT_TRUE(!card->HasTeam() || std::filesystem::exists(logo)) << logo;
    EXPECT_TRUE(std::filesystem::exists(icon)) << icon;
    for (const auto& combo : card->combos()) {
      const auto partner =
          All().Find([&](const auto& other) { return other->id() == combo.combo_player_id; });
      // Stops here when the partner is missing, as the next line dereferences it.
      ASSERT_TRUE(partner);
      EXPECT_EQ(partner->team_uid(), card->team_uid());
    }
  }
}

TEST(Emblems, OfferEveryDrawingWithAColourForEachPart) {
  const std::string folder = "resources/Core/EmblemAtlas/";
  std::size_t parts = 0;
  for (const char* layer : {"background", "icon", "shape"}) {
    for (const ValueDictionary& option : Backend::Catalogue::EmblemOptions(layer)) {
      if (option["uid"] == Value(Backend::Catalogue::PictureIcon)) continue;
      // Every colour stands for one drawing: an option with three colours needs the files ending
      // in _0, _1 and _2.
      for (std::size_t part = 0; part < option["colors"].As<std::vector<int>>().size(); ++part, ++parts) {
        const auto file = folder + option["uid"].As<std::string>() + "_" + std::to_string(part) + ".svg";
        EXPECT_TRUE(std::filesystem::exists(file)) << file;
      }
    }
  }
  // Counts from the other side: since each part has a file, equal numbers mean that no drawing is
  // left without an option.
  std::size_t files = 0;
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    const std::string name = file.path().stem();
    files += name != "EMPTY" && !name.starts_with("deco_");  // the server awards those
  }
  EXPECT_EQ(parts, files);
}

// Matches between two clubs' line-ups, by the simplest rules that use the cards as the game does: in turn one
// side attacks and the other defends, each with one of its three best cards for it that it hasn't played. The
// higher value wins, stars decide between equals. Five attacks a side.
class Matches : public testing::Test {
 protected:
  Matches() {
    for (const auto& card : All())
      if (card->IsPlayer()) squads[card->team_uid()].Add(card);
  }

  // Any players of the squad, in a 4-3-3.
  Cards LineUp(const std::string& team) {
    // Shuffles a copy, so the squad itself keeps its order for later matches.
    Cards squad = squads[team], lineUp;
    squad.Shuffle(random);
    // The first letter of the position decides, and the counts add up to the eleven players of a
    // side.
    for (const auto& [letter, count] : {std::pair("G", 1), {"D", 4}, {"M", 3}, {"F", 3}}) {
      const auto fitting = squad.FindAll([&](const auto& card) { return card->pos()[0] == letter; });
      lineUp.AddRange(fitting.Splice(0, count));
    }
    return lineUp;
  }

  std::shared_ptr<Card> Play(Cards& hand, int CardValues::* value) {
    // The order puts the highest value first, so the draw below picks one of the best three, or of
    // fewer when the hand is nearly empty. There has to be at least one card. The chosen one
    // leaves the hand and can't be played again.
    hand.Sort(
        [&](const auto& x, const auto& y) { return x->card_values().*value > y->card_values().*value; });
    const int index = random.Below(std::min(3, hand.Count()));
    const auto card = hand[index];
    hand.RemoveAt(index);
    return card;
  }

  bool Attack(Cards& attackers, Cards& defenders) {
    const auto attack = Play(attackers, &CardValues::Attack)->card_values();
    const auto defence = Play(defenders, &CardValues::Defense)->card_values();
    // Pairs compare their first values and look at the stars only when these are equal: 70 with 3
    // stars beats 70 with 2. With equal stars as well the defence holds.
    const bool isGoal =
        std::pair(attack.Attack, attack.StarRating) > std::pair(defence.Defense, defence.StarRating);
    ++attacks;
    goals += isGoal;
    return isGoal;
  }

  // The first side's share of a match: 1 for a win, a half for a draw, 0 for a defeat.
  double Match(const std::string& one, const std::string& other) {
    Cards ones = LineUp(one), others = LineUp(other);
    int lead = 0;
    // Each side plays two cards a turn, one to attack and one to defend, so five turns use ten of
    // its eleven. A turn moves the lead by one at most.
    for (int turn = 0; turn < 5; ++turn) lead += Attack(ones, others) - Attack(others, ones);
    return lead > 0 ? 1 : lead < 0 ? 0 : 0.5;
  }

  std::map<std::string, Cards> squads;
  // A fixed seed, so the same matches are drawn in every run and the limits below don't fail by
  // chance.
  Random random{11};
  int attacks = 0, goals = 0;
};

TEST_F(Matches, BetweenAverageLineUpsAreOpen) {
  constexpr int Rounds = 8;
  for (const auto& [team, squad] : squads) {
    double points = 0;
    int matches = 0;
    for (const auto& [other, otherSquad] : squads) {
      // The condition on the names gives a club no rounds against itself. The count goes up only
      // with matches that were played.
      for (int round = 0; round < Rounds && team != other; ++round, ++matches) points += Match(team, other);
    }
    // Every club has to get between 35 and 65 percent of the points, so none is far too strong or
    // too weak.
    EXPECT_NEAR(points / matches, 0.5, 0.15) << team;
  }
  EXPECT_NEAR(static_cast<double>(goals) / attacks, 0.33, 0.07);
}

TEST_F(Matches, HalfOfAllPenaltiesGoIn) {
  int shots = 0, scored = 0;
  for (const auto& keeper : All()) {
    if (!keeper->save_matrix()) continue;
    for (const auto& striker : All()) {
      if (!striker->strike_matrix()) continue;
      ++shots;
      // A cell scores when the striker has it and the keeper doesn't. A pair counts as one shot
      // however many cells score, so the result is the average number of scoring cells per pair,
      // which has to lie between 0.4 and 0.6.
      for (int cell = 0; cell < GoalMatrix::MatrixSize; ++cell)
        scored += striker->strike_matrix()->At(cell) && !keeper->save_matrix()->At(cell);
    }
  }
  EXPECT_NEAR(static_cast<double>(scored) / shots, 0.5, 0.1);
}

}  // namespace
