/*
 * Builds the texts of an achievement from its type, its args and the numbers in its effect. Title
 * and Sub share Text, while the level and the division icon are both read from the second arg.
 */
#include "meta/achievements/AchievementLocalizer.h"

#include <charconv>

namespace Achievements {

namespace {

std::string SecondArg(const Models::Achievement& achievement, const std::string& otherwise) {
  return achievement.args().size() >= 2 ? achievement.args()[1] : otherwise;
}

}  // namespace

std::string AchievementLocalizer::Text(const Achievement& achievement, const std::string& name) const {
  const auto effect = achievement.effect();
  Dictionary<std::string, std::string> numbers;
  for (const auto& [placeholder, number] :
       {std::pair{"coins", effect->coins()}, {"level", effect->level()}, {"score", effect->score()}}) {
    // A number that is missing gets no entry, rather than a misleading 0.
    if (number) numbers[placeholder] = TypeLocalizer->HumanNumber(*number);
  }
  // Type "level" with name "title" gives the key "achievement.type.level.title".
  return ArgsLocalizer->Localize("achievement.type." + achievement.type() + "." + name, achievement.args(),
                                 numbers);
}

std::string AchievementLocalizer::LevelUpCoinAward(const Achievement& achievement) const {
  const std::optional<int> coins = achievement.effect()->coins();
  // The plus sign appears only if coins were sent, so without them the text is a bare 0.
  return (coins ? "+ " : "") + TypeLocalizer->HumanNumber(coins.value_or(0));
}

std::string AchievementLocalizer::LevelUpLevel(const Achievement& achievement) const {
  return SecondArg(achievement, TypeLocalizer->HumanNumber(0));
}

int AchievementLocalizer::NewLevel(const Achievement& achievement) const {
  const std::string text = LevelUpLevel(achievement);
  const char* const end = text.data() + text.size();
  int level = 0;
  // The whole text must be digits: "12" gives 12, but "12a" stops at the letter and gives 0. A
  // number too large for an int leaves the level at 0, too.
  return std::from_chars(text.data(), end, level).ptr == end ? level : 0;
}

std::string AchievementLocalizer::DivisionIcon(const Achievement& achievement) const {
  return SecondArg(achievement, "");
}

}  // namespace Achievements
