/*
 * Leads the player from the settings through a pack to a match and compares the sounds of each
 * stage with an exact list, order included. The stages build on one another: one begins on the
 * screen where the last has ended, so they can't be reordered or run alone. Heard hands over what
 * has sounded since it was last called, which divides the sounds among the stages.
 */
#include "shop/packopening/PackOpeningView.h"
#include "tests/game/Ears.h"
#include "tests/headtohead/HeadToHeadTest.h"

using enum Utils::Sound::Effect;

// What the player hears on his way through the game: each moment once, and nothing else.
TEST_F(HeadToHeadTest, EachMomentHasItsSound) {
  const auto ears = Ears::Open();
  const auto openPack = [this] {
    // The pack holds three cards, which is why three CardFlipOver are expected after it tears.
    Get<PackOpening::IPackOpeningPresenter>()->ReceivePack({"premium", {{1, 1}, {2, 1}, {6, 1}}, true},
                                                           PackOpening::VerticalPositions::Positions::Center);
    Do("wait 2", "click OpenPack", "wait 2");
  };
  // Throws away what sounded on the way to the turn, so a stage that begins like this counts from
  // the turn on. For the same reason "the next turn" expects nothing.
  const auto awaitTurn = [&] {
    Await(Phase::PlayCard);
    ears->Heard();
  };
  // Returns a step to be run later. It copies outcome and value, because the parameters are gone
  // by the time the loop calls it.
  const auto reveal = [this](const char* outcome, bool value) {
    return [=, this] {
      ValueList reveals;
      // A made-up reveal for the player himself. One flag such as "won" with true or false decides
      // which scream is heard.
      reveals.Add(ValueDictionary{
          {"gamer", State().Me.Iuid}, {"card_values", std::vector{0, 0, 0, 0, 0}}, {outcome, value}});
      Me().Push("HeadToHead.Game.Phase",
                {{"scope", scope}, {"reveal_cards", ValueDictionary{{"reveals", reveals}}}});
      Step("wait 1");
    };
  };
  // The click that switches the effects off is still heard, and so is the one that switches them
  // on again.
  const struct {
    const char* moment;
    std::function<void()> pass;
    Ears::Effects sounds;
  } moments[] = {
      {"effects are switched off",
       [&] { Do("click More", "click Settings", "click Effects"); },
       {Click, Click, Click}},
      {"and on again", [&] { Do("click Effects"); }, {Click}},
      {"a code brings coins", [&] { Do("click Back", "click UseCode", "wait 1"); }, {Click, Click}},
      {"a pack tears", openPack, {Click, HandCardDestroyBasic, CardFlipOver, CardFlipOver, CardFlipOver}},
      {"one of its cards is looked at",
       [&] {
         ClickOn(*Find<PackOpening::Views::PackCardMapping>()->ClassicCard->CardImage);
         Do("click CloseLightbox");
       },
       {Click, Click}},
      {"an opponent is found",
       [&] {
         // Five clicks lead out of the pack and into the search, and the eight seconds are for the
         // opponent to be found.
         Do("click Continue", "click Done", "click Back", "click Head-to-head", "click PlayHeadToHead",
            "wait 8");
       },
       {Click, Click, Click, Click, Click, Biiing}},
      {"the whistle of another match",
       [&] {
         // Leaves the found match alone and meets another opponent, whose match has to begin with
         // a single whistle.
         Do("wait 10", "click Back");
         Meet();
         Await(Phase::PlayCard);
       },
       {Click, StartGame}},
      {"a card is played", [&] { Drag(0); }, {CardPlaceOnHand}},
      {"the other's time is up", [&] { Await(Phase::RevealCards); }, {CardPlaceOnHand, CardFlipOver}},
      {"the own time is up",
       [&] {
         // Starts at the beginning of the turn and lets it run out, so the whole countdown belongs
         // to this stage: four alerts, the closing one, then the card that is laid for the player.
         awaitTurn();
         Await(Phase::RevealCards);
       },
       {CountdownAlertMain, CountdownAlertMain, CountdownAlertMain, CountdownAlertMain, CountdownAlertEnd,
        CardPlaceOnHand, Timeout, CardFlipOver, CardPlaceOnHand}},
      {"the next turn", awaitTurn, {}},
      {"a goal", reveal("won", true), {GoalScreamMe}},
      {"a goal of the other", reveal("won", false), {GoalScreamOpponent}},
      {"no goal", reveal("draw", true), {BoardWave}},
  };
  // Even a sound too many fails, since the whole list is compared. The name of the stage tells
  // where.
  for (const auto& [moment, pass, sounds] : moments) {
    pass();
    EXPECT_EQ(ears->Heard(), sounds) << moment;
  }
}
