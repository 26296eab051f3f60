/*
 * Times the binder of a player who owns every card, from opening it to turning pages, running
 * through the album and opening its directory. The list from the server is held back at first, so
 * that opening the screen and filling it are separate stretches.
 */
#include "bench/stretches/Played.h"
#include "tests/collection/BinderTest.h"

using BinderStretches = Played<BinderTest>;
using Backend::Intervention;

TEST_F(BinderStretches, ThroughAFullAlbum) {
  // Until each card of the page shows its own picture. Frames that are quicker than the screen wait for it.
  const auto untilComplete = [&](const char* name) {
    const auto isWaiting = [](const Slot* slot) {
      // A texture whose name starts with "Poolable" is the card's own picture; any other means
      // that the slot still waits.
      return !slot->ClassicCard->CardImage->Get<RawImage>()->GetTexture()->name.starts_with("Poolable");
    };
    double milliseconds = 0;
    int frames = 0;
    // Gives up after 600 frames, so a picture that never comes can't hang the run.
    for (; std::ranges::any_of(program->runtime.System<Scene>().FindAll<Slot>(), isWaiting) && frames < 600;
         ++frames) {
      // A frame computed in 4 ms adds 16.7 ms, one of 30 ms adds 30.
      milliseconds += std::max(1000.0 / 60, MillisecondsOf([&] { program->journey.Frame(); }));
    }
    std::printf("%s: all pictures after %d frames, %.0f ms\n", name, frames, milliseconds);
  };
  GiveEveryCard();
  // Has to come before the click that makes the game ask for the list.
  Server().interventions.Next("Binder.List", {.delay = Intervention::UntilReleased});
  Stretch("binder: opens", [&] { program->journey.DoAll("click Binder\nwait 1.5"); });
  Stretch("binder: the album comes", [&] {
    Server().interventions.Release("Binder.List");
    while (!Find<Slot>()) program->journey.Frame();
    // Needs at least one slot: with none, nothing counts as waiting and the loop would end after 0
    // frames.
    untilComplete("binder: the first page");
  });
  Do("wait 0", "click league");
  for (int page = 0; page < 3; ++page) {
    Stretch("binder: a page turns", [&] {
      Album().NextPageButton->Click();
      untilComplete("binder: a page");
      program->journey.Wait(0.5);
    });
  }
  for (int round = 0; round < 3; ++round) {
    Stretch("binder: through the whole album", [&] {
      // Each round ends on the last page, so the next one has to go back first.
      Do("click FirstPage");
      while (Album().NextPageButton->Interactable()) program->journey.DoAll("click NextPage\nwait 0.2");
    });
  }
  Stretch("binder: the directory opens", [&] { Do("click Contents"); });
  Do("click CloseSections");
  Stretch("binder: all his cards open", [&] { Do("click MyCards"); });
}

// Without the game's own work on the answer.
TEST_F(BinderStretches, TheServerAnswers) {
  Person& collector = NewPerson();
  for (const Backend::Card* card : Backend::AllCards())
    collector.player.Grant({.cards = {card->id()}, .quiet = true});
  Do("wait 2");
  for (int round = 0; round < 3; ++round)
    Stretch("binder: the server lists an album", [&] { collector.Ask("Binder.List"); });
}
