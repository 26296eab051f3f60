/*
 * Collects the fixed words that go into the text fields of payloads, so that features and
 * analytics spell them alike. They are constants in structs and not enums, which lets them be
 * assigned to a `std::string` without conversion. Each one is a `const char*`: comparing two of
 * them directly compares pointers, so have a `std::string` or `std::string_view` on one side.
 */
#pragma once

#include <array>

// The words in which payloads speak of matches, cups, codes and shop items.
namespace Tracking::Models {

// The variants put a prefix before the base word: "saga" becomes "evo_saga", and "1vs1" becomes
// "h2h_1vs1" or "real_1vs1". Only the evo group covers every base word except "unknown"; the other
// two have just three words each.
struct MatchType {
  static constexpr auto Unknown = "unknown", OneVsOne = "1vs1", Tournament = "tournament", PvsAi = "PvsAI",
                        MatchEvent = "match_event", Saga = "saga", Onboarding = "onboarding",
                        Challenge = "challenge";
  static constexpr auto EvoOneVsOne = "evo_1vs1", EvoTournament = "evo_tournament", EvoPvsAi = "evo_PvsAI",
                        EvoMatchEvent = "evo_match_event", EvoSaga = "evo_saga",
                        EvoOnboarding = "evo_onboarding", EvoChallenge = "evo_challenge";
  static constexpr auto H2hOneVsOne = "h2h_1vs1", H2hPvsAi = "h2h_PvsAI", H2hChallenge = "h2h_challenge";
  static constexpr auto RealOneVsOne = "real_1vs1", RealPvsAi = "real_PvsAI",
                        RealChallenge = "real_challenge";
};

// Used for `TournamentPayload::TournamentType`. "unknown" is also what `cup_type` returns when the
// data names no cup.
struct CupType {
  static constexpr auto Unknown = "unknown", Unlimited = "unlimited", EightRandom = "8random",
                        PickFromRandom = "pick_from_random", TwoVsTwo = "2vs2", Evolution = "evolution";
};

// Values for `CodeActivatePayload::ActivationType`. A failed activation is one of them, so it is
// reported through the same signal as the others.
struct CodeActivationType {
  static constexpr auto Failed = "failing_activation", Generic = "code_activate",
                        ActivateSingleCard = "activate_for_card", BurnedForDuplicate = "burned_for_duplicate",
                        BurnedInsteadOfCard = "burned_instead_of_card";
};

// Values that `ServerInvokedCallPayload::Event` may return. The text comes from the server, so
// code that compares with these must cope with others.
struct ServerInvokedCallEventType {
  static constexpr auto UserCreated = "user_created", UserConfirmed = "user_confirmed";
};

struct ShopItemType {
  static constexpr auto Player = "player", Trainer = "trainer", Modification = "modification",
                        Training = "training", Penalty = "penalty", Stadium = "stadium",
                        VirtualPack = "virtual_pack", Exclusive = "exclusive", VIP = "vip",
                        Limited = "limited", Evolution = "evolution",
                        EvolutionVirtualPack = "evolution_virtual_pack", SpecialOffer = "special_offer",
                        Coins = "coins";
  // For loops and lookups over the item types. It has thirteen of the fourteen words: `Coins` is
  // not in it. A new constant doesn't join by itself and has to be added here too.
  static constexpr std::array All = {
      Player,  Trainer,   Modification,         Training,    Penalty, Stadium, VirtualPack, Exclusive, VIP,
      Limited, Evolution, EvolutionVirtualPack, SpecialOffer};
};

// The prefix of a constant's name tells which item type it belongs to, but the word itself may
// not: `VirtualPack_Standard` is just "standard", while `EvolutionPack_Standard` is
// "evolution_standard".
struct ShopItemSubType {
  static constexpr auto VirtualPack_Standard = "standard", VirtualPack_Basic = "basic",
                        VirtualPack_Premium = "premium", EvolutionPack_Standard = "evolution_standard",
                        EvolutionPack_Golden = "evolution_golden", EvolutionCard_Common = "rareness_common",
                        EvolutionCard_Uncommon = "rareness_uncommon", EvolutionCard_Epic = "rareness_epic",
                        EvolutionCard_Legendary = "rareness_legendary", VirtualPack_Starter = "starter";
  // Holds all ten words above, in the order of their declaration.
  static constexpr std::array All = {VirtualPack_Standard,   VirtualPack_Basic,    VirtualPack_Premium,
                                     EvolutionPack_Standard, EvolutionPack_Golden, EvolutionCard_Common,
                                     EvolutionCard_Uncommon, EvolutionCard_Epic,   EvolutionCard_Legendary,
                                     VirtualPack_Starter};
};

}  // namespace Tracking::Models
