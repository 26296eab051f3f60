/*
 * Puts together invented people from a table of syllables with one row for each region. `Next`
 * takes all parts of a person from the same row, and draws surnames until one is new to its
 * `Names` object. The used surnames are shared by all regions and live as long as that object,
 * while the random generator belongs to the caller and has to outlive it.
 */
#include "backend/catalogue/Names.h"

#include <array>
#include <string_view>
#include <vector>

namespace Backend::Catalogue {

namespace {

using Syllables = std::vector<std::string_view>;

struct Sound {
  // A beginning and an ending are joined as they stand: "Eir" and "an" give "Eiran".
  Syllables name, nameEnd;
  Syllables surname, surnameEnd;
  Syllables nationalities;
};

// After changing a syllable, read all names that it gives: some pairs make the name of somebody famous.
const std::array<Sound, 5> Sounds{{
    {// North
     {"Eir", "Jor", "Hal", "Tov", "Sig", "Bryn", "Ask", "Ulv", "Var", "Fril", "Ket", "Stig"},
     {"an", "in", "ar", "ik", "en", "e", "o"},
     {"Skar", "Rav", "Tind", "Hvel", "Brim", "Fjor", "Grom", "Isk", "Kvar", "Myr", "Norv", "Sval", "Thorv",
      "Vang", "Øst", "Ård"},
     {"olt", "esk", "und", "ask", "ivar", "orn", "edal", "ahl", "ekk"},
     {"NOR", "SWE", "DNK", "ISL", "FIN"}},
    {// East
     {"Bog", "Dran", "Mil", "Jar", "Stan", "Vel", "Tor", "Kaz", "Luk", "Zor", "Ran", "Pav"},
     {"an", "ek", "omir", "in", "ko", "ash", "il"},
     {"Brat", "Drov", "Gral", "Jaz", "Kolv", "Lisk", "Mrov", "Ostr", "Plav", "Slad", "Trel", "Vark", "Zam",
      "Čer", "Šar", "Žel"},
     {"avec", "omir", "anik", "ušek", "enar", "ovac", "ulko", "aran", "ek"},
     {"POL", "CZE", "HRV", "SVN", "SVK"}},
    {// South
     {"Luv", "Tav", "Ner", "Rod", "Mar", "Jel", "Silv", "Ral", "Brun", "Vit", "Dar", "Cel"},
     {"io", "eno", "o", "ino", "el", "ano"},
     {"Albr", "Brel", "Corv", "Dor", "Falt", "Garv", "Osm", "Pald", "Quer", "Ruv", "Tavr", "Tosk", "Valt",
      "Vend", "Zarc", "Mirt"},
     {"ezo", "anto", "uela", "etti", "arro", "ondo", "illo", "asca", "eiro"},
     {"ESP", "PRT", "ITA", "BRA", "ARG", "URY"}},
    {// West
     {"Al", "Bren", "Cor", "Dun", "El", "Gav", "Hol", "Jas", "Ken", "Lor", "Nev", "Wil"},
     {"den", "ric", "ton", "mer", "win", "lan"},
     {"Ash", "Brack", "Dunn", "Fenn", "Gors", "Hask", "Holl", "Keld", "Marl", "Pell", "Rook", "Stann", "Tark",
      "Thorr", "Wick", "Yarr"},
     {"orth", "ward", "aby", "ellow", "erick", "esby", "orrow", "endale", "am"},
     {"GBR", "IRL", "NLD", "BEL", "USA"}},
    {// Coast
     {"Ko", "A", "Se", "Ba", "I", "Te", "Ma", "Ku", "O", "Ya", "Ha", "Ja"},
     {"fi", "dou", "mani", "kari", "ssa", "bou", "lemi", "reku"},
     {"Ab", "Bof", "Dem", "Edj", "Fof", "Ged", "Kand", "Ned", "Ob", "Os", "Sav", "Tem", "Tol", "Wam", "Yed",
      "Zim"},
     {"ara", "onda", "oulé", "engo", "ambi", "osi", "ekwe", "atto", "iné"},
     {"GHA", "SEN", "CMR", "NGA", "CIV", "MAR"}},
}};

}  // namespace

// Each row has 16 beginnings and 9 endings for surnames, so a region has at most 144 of them. The
// loop ends only with a new one, so one object must be asked for fewer people of a region than
// that.
Person Names::Next(Region region) {
  // The rows stand in the order of `Region`, from `North` at 0 to `Coast` at 4, so both must
  // change together.
  const Sound& sound = Sounds[static_cast<std::size_t>(region)];
  const auto pick = [this](const Syllables& syllables) { return std::string(random.Pick(syllables)); };
  std::string surname;
  do {
    surname = pick(sound.surname) + pick(sound.surnameEnd);
  } while (!used.insert(surname).second);
  return {pick(sound.name) + pick(sound.nameEnd), surname, pick(sound.nationalities)};
}

std::string FriendlyName(Random& random) {
  // This `Names` starts empty and serves one draw, so two players can get the same name. The 5 is
  // the number of regions.
  const Person person = Names(random).Next(static_cast<Region>(random.Below(5)));
  return person.name + " " + person.surname;
}

}  // namespace Backend::Catalogue
