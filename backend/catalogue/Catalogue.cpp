#include "backend/catalogue/Catalogue.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <vector>

#include "backend/catalogue/Clubs.h"

namespace Backend::Catalogue {

namespace {

// How cards of a sub-type are made. Winter cards were added later, so their ids follow all others.
struct Kind {
  std::string_view subType;
  int lowest, highest;  // sum of the values
  int stars;
  std::string_view category;
  int design;  // number of the card's frame: paper, silver, gold, prism, add-on, crest, plain
  int effect;  // the strength of the sound when the card wins a round
  bool winter = false;
};
constexpr Kind Base{"base_card", 170, 194, 2, "default", 0, 0};
constexpr Kind GoalStopper{"goal_stopper", 194, 208, 4, "rare", 1, 0};
constexpr Kind Star{"star_player", 206, 220, 6, "gold", 2, 1};
constexpr Kind FansFavorite{"fans_favorite", 194, 206, 4, "fans", 1, 0};
constexpr Kind RisingStar{"rising_star", 188, 204, 5, "power", 1, 2, true};
constexpr Kind ImpactSigning{"impact_signing", 196, 208, 4, "online", 1, 3, true};
constexpr Kind Special{"special", 212, 222, 6, "core", 2, 6};
constexpr Kind Master{"master", 218, 228, 7, "world", 3, 4};
constexpr Kind TopMaster{"top_master", 226, 236, 8, "world", 3, 5};
constexpr Kind Legend{"legend", 232, 242, 9, "limited", 3, 5};
constexpr Kind AddOn{"base_card", 0, 0, 0, "core", 4, 0};
constexpr Kind Crest{"base_card", 0, 0, 0, "core", 5, 0};
constexpr Kind Plain{"base_card", 0, 0, 0, "core", 6, 0};

constexpr int WinterDesigns = 1000;  // added to the design's number of a winter card

struct Position {
  char letter;
  int firstSlot;                   // of the five in a line-up; none for the goal
  float defence, attack, control;  // shares of the values
};
constexpr Position Goal{'G', 0, 0.52f, 0.15f, 0.33f};
constexpr Position Defence{'D', 1, 0.44f, 0.24f, 0.32f};
constexpr Position Midfield{'M', 6, 0.29f, 0.30f, 0.41f};
constexpr Position Attack{'F', 11, 0.21f, 0.46f, 0.33f};

// A club's squad in the order of its album page. One of the treasures, the club's most precious card, follows.
struct Place {
  const Position* position;
  const Kind* kind;
};
constexpr Place Squad[] = {
    {&Goal, &GoalStopper},      {&Goal, &Base},  //
    {&Defence, &Star},          {&Defence, &Base},  {&Defence, &Base},
    {&Defence, &Base},          {&Defence, &Base},  {&Defence, &ImpactSigning},  //
    {&Midfield, &FansFavorite}, {&Midfield, &Base}, {&Midfield, &Base},
    {&Midfield, &Base},         {&Midfield, &Base}, {&Midfield, &RisingStar},  //
    {&Attack, &Star},           {&Attack, &Base},   {&Attack, &Base},
    {&Attack, &Base},           {&Attack, &Base},
};
constexpr Place Treasures[] = {{&Attack, &Legend},   {&Midfield, &Master},  {&Defence, &Special},
                               {&Midfield, &Legend}, {&Attack, &TopMaster}, {&Defence, &Master}};

// Cards that boost each other, by their indices in the squad.
struct Pair {
  int one, other;
  std::string_view type;
  std::vector<int> bonus;
};
const Pair Pairs[] = {{14, 8, "affinity", {0, 0, 9, 6, 15}},  // the star forward and the fans' favourite
                      {0, 2, "default", {10, 0, 0, 4, 14}},   // the keeper and the star defender
                      {19, 13, "legend", {5, 0, 5, 8, 18}}};  // the treasure and the rising star

// Cards that belong to no club.
struct Extra {
  std::string_view type, label;
  std::vector<int> values;
};
const Extra Extras[] = {
    {"modification", "Iron Wall", {12, 0, 0, 0, 12}},
    {"modification", "Sharp Boots", {0, 0, 12, 0, 12}},
    {"modification", "Eagle Eye", {0, 0, 0, 12, 12}},
    {"modification", "Fresh Legs", {5, 0, 5, 5, 15}},
    {"modification", "Second Wind", {4, 2, 4, 4, 14}},
    {"training", "Sprint Drill", {0, 0, 3, 0, 3}},
    {"training", "Tackling Circle", {3, 0, 0, 0, 3}},
    {"training", "Five Touches", {0, 0, 0, 3, 3}},
    {"training", "Extra Hour", {1, 0, 1, 1, 3}},
    {"penalty", "Low Left", {0, 0, 6, 0, 6}},
    {"penalty", "Top Right", {0, 0, 8, 0, 8}},
    {"penalty", "Dead Centre", {0, 0, 5, 0, 5}},
    {"penalty", "The Stutter", {0, 0, 7, 0, 7}},
    {"action", "Counter-Attack", {0, 0, 8, 4, 12}},
    {"action", "Offside Trap", {9, 0, 0, 3, 12}},
    {"action", "Overlap", {3, 0, 5, 4, 12}},
    {"action", "Long Throw", {2, 0, 7, 3, 12}},
    {"scout", "Notes from the Stand", {}},
    {"scout", "Old Friend in Town", {}},
    {"static", "Opening Day", {}},
    {"static", "Derby Night", {}},
    {"puzzle", "The Final, Left", {}},
    {"puzzle", "The Final, Centre", {}},
    {"puzzle", "The Final, Right", {}},
};
// Where the four penalties go, as column and row of the goal.
const std::vector<int> PenaltyTargets[] = {{0, 3}, {5, 0}, {3, 1}, {4, 2}};

// Cards have the same text in every language, so a non-breaking space separates the thousands.
std::string Seats(int count) {
  std::string text = std::to_string(count);
  if (text.size() > 3) text.insert(text.size() - 3, "\u00a0");
  return text;
}

class Maker {
 public:
  Value Make() {
    for (int i = 0; i < static_cast<int>(Clubs.size()); ++i) AddClub(i);
    AddExtras();
    NumberCards();
    AddPacks();

    ValueList teams;
    for (const Club& club : Clubs) teams.Add(ValueDictionary{{"uid", club.uid}, {"label", club.label}});
    ValueList list;
    for (ValueDictionary& card : cards) list.Add(std::move(card));
    return ValueDictionary{{"teams", std::move(teams)}, {"cards", std::move(list)}};
  }

 private:
  struct Partner {
    std::size_t card, partner;
    const Pair* pair;
  };

  // Adds a card with the keys that all cards have. `NumberCards` fills in its id and number.
  ValueDictionary& Add(std::string_view type, std::string label, const Kind& kind) {
    ValueDictionary& card = cards.emplace_back();
    // Each edition is an album, so that players find the cards of an edition that a cup asks for.
    const std::string_view album = kind.design == Legend.design ? "legends" : "league";
    card = {{"id", 0},
            {"sort_id", 0},
            {"number", ""},
            {"label", std::move(label)},
            {"type", type},
            {"sub_type", kind.subType},
            {"edition", album},
            {"collection", album},
            {"category", kind.category},
            {"composed_setup", kind.design + (kind.winter ? WinterDesigns : 0)}};
    return card;
  }

  static ValueDictionary Picture(std::string_view sheet, int place) {
    return {{"slice_uid", sheet}, {"slice_x_index", place % 6}, {"slice_y_index", place / 6}};
  }

  void AddClub(int number) {
    const Club& club = Clubs[number];
    const std::size_t first = cards.size();
    const auto finish = [&](ValueDictionary& card) {
      card["team_uid"] = club.uid;
      card["front"] = Picture(club.uid, static_cast<int>(cards.size() - first) - 1);
      card["back"] = Picture("backs", 0);
    };
    for (const Place& place : Squad) finish(AddPlayer(club, *place.position, *place.kind));
    const Place& treasure = Treasures[number % std::size(Treasures)];
    finish(AddPlayer(club, *treasure.position, *treasure.kind));
    for (const Pair& pair : Pairs) {
      partners.push_back({first + pair.one, first + pair.other, &pair});
      partners.push_back({first + pair.other, first + pair.one, &pair});
    }

    const Person trainer = names.Next(club.region);
    finish(AddAddOn("trainer", trainer.name + " " + trainer.surname, {4, 0, 4, 4, 12},
                    {{"name", trainer.name},
                     {"surname", trainer.surname},
                     {"nationality", trainer.nationality},
                     {"trainer_tactic", club.tactic}}));
    finish(AddAddOn("stadium", std::string(club.stadium), {3, 0, 3, 3, 9},
                    {{"miscellaneous", Seats(club.seats)}}));
    // The year tells the badge from the team's logo, which looks the same.
    const std::string founded = std::to_string(club.founded);
    finish(AddAddOn("club_badge", std::string(club.label) + " " + founded, {2, 1, 2, 2, 7},
                    {{"founding_year", founded}}));
    finish(AddAddOn("team_logo", std::string(club.label), {2, 0, 2, 2, 6}, {}));
  }

  ValueDictionary& AddAddOn(std::string_view type, std::string label, std::vector<int> values,
                            ValueDictionary info) {
    const bool isCrest = type == "club_badge" || type == "team_logo";
    ValueDictionary& card = Add(type, std::move(label), isCrest ? Crest : AddOn);
    card["dsa"] = std::move(values);
    if (!info.IsEmpty()) card["additional_info"] = std::move(info);
    return card;
  }

  ValueDictionary& AddPlayer(const Club& club, const Position& position, const Kind& kind) {
    // Every third player comes from abroad.
    const auto home = random.Below(3) ? club.region : static_cast<Region>(random.Below(5));
    const Person person = names.Next(home);
    ValueDictionary& card = Add("player", person.name + " " + person.surname, kind);
    if (club.region == Region::North && (kind.category == "gold" || kind.category == "world"))
      card["category"] = "nordic_" + std::string(kind.category);

    const std::vector<int> values = Values(position, kind);
    card["pos"] = Positions(position);
    card["dsa"] = values;
    card["transfer_value"] = static_cast<int>(std::pow((values[4] - 130) / 10.0, 2.4));
    if (kind.effect) card["eval_sfx_strength"] = kind.effect;
    card["reality"] = Reality(values);

    const bool isKeeper = &position == &Goal;
    const int slot = isKeeper ? 0 : position.firstSlot + random.Below(5);
    if (isKeeper) {
      card["save_matrix"] = Saves(kind.stars + 8);
    } else {
      card["strike_pos"] = Strike(position);
      card["slot_bonus"] = SlotBonus(position, slot);
    }
    card["additional_info"] = Facts(person, position, kind, slot);
    return card;
  }

  std::vector<int> Values(const Position& position, const Kind& kind) {
    const int sum = kind.lowest + random.Below(kind.highest - kind.lowest + 1);
    const int stars = kind.stars + random.Below(2);
    float shares[] = {position.defence, position.attack, position.control};
    for (float& share : shares) share *= random.Between(0.9f, 1.1f);
    const float whole = std::accumulate(std::begin(shares), std::end(shares), 0.0f);

    constexpr int Highest = 99;  // cards have room for two digits
    int left = sum - stars;
    int parts[3];
    for (int i = 0; i < 3; ++i)
      parts[i] = std::min(Highest, static_cast<int>(static_cast<float>(sum - stars) * shares[i] / whole));
    for (const int part : parts) left -= part;
    while (left-- > 0) ++*std::min_element(std::begin(parts), std::end(parts));
    return {parts[0], stars, parts[1], parts[2], sum};
  }

  // One outfield player in four can play in the next line as well.
  ValueList Positions(const Position& position) {
    ValueList letters{std::string(1, position.letter)};
    if (&position == &Goal || random.Below(4)) return letters;
    const bool isMidfielder = &position == &Midfield;
    letters.Add(!isMidfielder ? "M" : random.Below(2) ? "D" : "F");
    return letters;
  }

  // The player's form this season, as changes to his values.
  ValueDictionary Reality(const std::vector<int>& values) {
    std::vector<int> change(5);
    for (const int i : {0, 2, 3}) change[i] = random.Below(2) ? random.Below(9) - 4 : 0;
    change[4] = change[0] + change[2] + change[3];
    std::vector<int> now(5);
    for (int i = 0; i < 5; ++i) now[i] = values[i] + change[i];
    return {{"change", std::move(change)}, {"dsa", std::move(now)}};
  }

  // Forwards aim at the sides of the goal, all others anywhere.
  std::vector<int> Strike(const Position& position) {
    constexpr int Sides[] = {0, 1, 4, 5};
    return {&position == &Attack ? Sides[random.Below(4)] : random.Below(6), random.Below(4)};
  }

  // Keepers cover the middle first and as much of the sides as they can.
  std::vector<int> Saves(int count) {
    std::vector<int> cells(24);
    while (count > 0) {
      const int x = random.Below(3) ? 1 + random.Below(4) : random.Below(6);
      int& cell = cells[x + 6 * random.Below(4)];
      if (!cell) --count;
      cell = 1;
    }
    return cells;
  }

  static std::vector<int> SlotBonus(const Position& position, int best) {
    std::vector<int> bonus(15);
    for (int slot = position.firstSlot; slot < position.firstSlot + 5; ++slot)
      bonus[slot - 1] = std::max(0, 8 - 4 * std::abs(slot - best));
    return bonus;
  }

  ValueDictionary Facts(const Person& person, const Position& position, const Kind& kind, int slot) {
    const int age = kind.subType == "rising_star" ? 17 + random.Below(4) : 21 + random.Below(14);
    const int seasons = 1 + random.Below(age - 16);
    const int matches = seasons * (12 + random.Below(20));
    const bool isKeeper = &position == &Goal;
    const int goals = isKeeper ? 0 : static_cast<int>(static_cast<float>(matches) * position.attack * 0.7f);
    ValueDictionary facts{{"name", person.name},
                          {"surname", person.surname},
                          {"nationality", person.nationality},
                          {"year_of_birth", std::to_string(Season - age)},
                          {"height", std::to_string((isKeeper ? 184 : 168) + random.Below(18))},
                          {"weight", std::to_string((isKeeper ? 78 : 66) + random.Below(16))},
                          {"debut", std::to_string(Season - seasons)},
                          {"matches_played", std::to_string(matches)},
                          {"goals", std::to_string(goals)},
                          {"team_mate_since", std::to_string(Season - random.Below(seasons + 1))}};
    if (slot) facts["bonus_position"] = position.letter + std::to_string(slot - position.firstSlot + 1);
    if (kind.subType == FansFavorite.subType) facts["captain"] = true;
    return facts;
  }

  void AddExtras() {
    int place = 0, penalties = 0;
    for (const Extra& extra : Extras) {
      ValueDictionary& card = Add(extra.type, std::string(extra.label), extra.values.empty() ? Plain : AddOn);
      card["sub_type"] = Special.subType;
      card["front"] = Picture("extras", place++);
      card["back"] = Picture("backs", 0);
      if (!extra.values.empty()) card["dsa"] = extra.values;
      if (extra.type == "penalty") card["strike_pos"] = PenaltyTargets[penalties++];
    }
  }

  // Cards that represent the packs in the shop. They belong to no album.
  void AddPacks() {
    int id = 13000;
    for (const auto& [type, label] : {std::pair{"basic", "Basic Pack"},
                                      {"standard", "Standard Pack"},
                                      {"premium", "Premium Pack"},
                                      {"starter", "Starter Pack"}}) {
      ValueDictionary& card = Add("static", label, AddOn);
      card["id"] = id;
      card["sort_id"] = id++;
      card["collection"] = "";
      card.Remove("composed_setup");
      card["front"] = Picture(std::string("pack_") + type, 0);
      card["back"] = Picture("backs", 0);
    }
  }

  // Numbers count up within each album, and the legends are sorted last. Winter cards get the highest ids, so that the
  // ids of the older cards haven't changed.
  void NumberCards() {
    int id = 0;
    for (const bool isWinter : {false, true}) {
      for (ValueDictionary& card : cards)
        if ((card["composed_setup"].As<int>() >= WinterDesigns) == isWinter) card["id"] = ++id;
    }
    int others = 0, legends = 0;
    for (ValueDictionary& card : cards) {
      const bool isLegend = card["collection"] == "legends";
      const int number = isLegend ? ++legends : ++others;
      card["sort_id"] = isLegend ? id + number : number;
      card["number"] = (isLegend ? "L" : "") + std::to_string(number);
    }
    for (const Partner& partner : partners) {
      cards[partner.card]["combos"] = ValueList{ValueDictionary{{"id", cards[partner.partner]["id"]},
                                                                {"bonus", partner.pair->bonus},
                                                                {"type", partner.pair->type}}};
    }
  }

  static constexpr int Season = 2023;
  Random random{1904};
  Names names{random};
  std::vector<ValueDictionary> cards;
  std::vector<Partner> partners;
};

}  // namespace

Value Make() { return Maker().Make(); }

}  // namespace Backend::Catalogue
