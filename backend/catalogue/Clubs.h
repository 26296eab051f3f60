/*
 * Holds the fixed table of clubs from which cards and computer players are made. The catalogue
 * walks it in order while drawing from a seeded random sequence, so a moved, added or removed row
 * changes the cards and ids of the clubs after it. A club's index also picks its treasure.
 */
#pragma once

#include <array>
#include <string_view>

#include "backend/catalogue/Names.h"

namespace Backend::Catalogue {

// An invented club. Its crest is the picture "TeamLogos/" + uid.
struct Club {
  // Goes into `team_uid` of the club's cards and names the sheet that holds their front pictures.
  std::string_view uid;
  std::string_view label;
  // The trainer and most players get names of this region, and North puts its gold and world cards
  // into nordic categories.
  Region region;
  int founded;
  std::string_view stadium;
  // Shown on the stadium's card with a space before the last three digits, so 9800 reads 9 800.
  int seats;
  std::string_view tactic;
};

// The size must grow with each new row: too many rows don't compile, and too few leave empty clubs
// at the end.
inline constexpr std::array<Club, 24> Clubs{{
    {"norrhamn", "Norrhamn IF", Region::North, 1904, "Långkajen", 18400, "4-4-2"},
    {"ulvmora", "Ulvmora IK", Region::North, 1919, "Vargvallen", 12600, "4-3-3"},
    {"bjarnvall", "Bjarnvall FF", Region::North, 1911, "Björnhiet", 21300, "5-3-2"},
    {"isfjarn", "Isfjarn IL", Region::North, 1926, "Brevatnet", 9800, "4-2-3-1"},
    {"tallvarn", "Tallvarn SK", Region::North, 1932, "Barrskogen", 8700, "3-5-2"},
    {"fyrskar", "Fyrskar BK", Region::North, 1908, "Blinkfyren", 14100, "4-4-2"},
    {"zamrava", "SK Zamrava", Region::East, 1901, "Pod Hradbou", 27500, "4-3-3"},
    {"orlavin", "KS Orlavin", Region::East, 1922, "Orle Pole", 19900, "3-4-3"},
    {"karvosk", "Dynamo Karvosk", Region::East, 1935, "Turbina", 31200, "4-5-1"},
    {"liskaren", "FK Liskaren", Region::East, 1914, "Rudý Háj", 11500, "4-2-3-1"},
    {"veslo", "AC Veslo", Region::South, 1909, "Lido Grande", 24800, "4-3-3"},
    {"saron", "Port Saron", Region::Coast, 1921, "Anchor Yard", 16700, "4-4-2"},
    {"torvela", "CD Torvela", Region::South, 1899, "El Corral", 38600, "4-3-3"},
    {"solmira", "US Solmira", Region::South, 1917, "Mezzogiorno", 22900, "3-5-2"},
    {"lumera", "Sporting Lumera", Region::South, 1906, "Campo da Brasa", 34400, "4-3-3"},
    {"corandel", "CF Corandel", Region::South, 1902, "La Diadema", 41000, "4-2-3-1"},
    {"leonza", "US Leonza", Region::South, 1912, "La Criniera", 28300, "4-4-2"},
    {"stagmoor", "Stagmoor Rovers", Region::West, 1887, "Antler Lane", 17800, "4-4-2"},
    {"hivewick", "Hivewick Town", Region::West, 1894, "The Comb", 13200, "5-3-2"},
    {"dunmarrow", "Dunmarrow Athletic", Region::West, 1891, "Thunder Road", 25600, "3-4-3"},
    {"ullerdale", "Ullerdale City", Region::West, 1889, "Nightwatch Park", 30700, "4-5-1"},
    {"colterby", "Colterby County", Region::West, 1896, "Paddock End", 15900, "4-4-2"},
    {"okunda", "Okunda Stars", Region::Coast, 1951, "Star Square", 36100, "4-3-3"},
    {"makoro", "Makoro Bay", Region::Coast, 1948, "The Reef", 20500, "4-2-3-1"},
}};

}  // namespace Backend::Catalogue
