/*
 * Times the card explorer, its lightbox and the asset explorer with far more cards than usual, and
 * checks by repetition whether memory levels off. `Stretch` gives the frames of a step, while
 * `Timed` also keeps running frames until a condition holds and prints how long that took.
 * `AreDrawn` is that condition for cards.
 */
#include "bench/stretches/Played.h"
#include "tests/cards/WidgetTest.h"

class Widgets : public Played<WidgetTest> {
 protected:
  // The catalogue, repeated.
  Cards TenThousand() {
    // The index wraps around: with 300 cards in the catalogue, card 300 is card 0 again.
    const Cards& all = Get<Core::Services::ICardRepository>()->All();
    Cards cards;
    for (int i = 0; i < 10'000; ++i) cards.Add(all[i % all.Count()]);
    return cards;
  }
  void Play(const std::string& steps) { program->journey.DoAll(steps); }
  // On the clock, with all that is waited for.
  void Timed(const std::string& name, const std::string& step, const std::function<bool()>& isThere) {
    int frames = 0;
    const double milliseconds = MillisecondsOf([&] {
      Stretch(name, [&] {
        // The step runs before the condition is first asked, and its own frames aren't in the
        // count. After 600 more frames it gives up, so a picture that never comes can't hang the
        // run.
        for (Play(step); !isThere() && frames < 600; ++frames) program->journey.Frame();
      });
    });
    std::printf("  there after %d more frames and %.0f ms\n", frames, milliseconds);
  }
  // A picture that still has the card's back as its texture is waiting for its front. With no
  // pictures at all this is true.
  static bool AreDrawn(Component& widget) {
    const auto back = Resources::Current().Load<Texture>("Cards/back");
    return std::ranges::all_of(
        PicturesIn(widget), [&](Component* image) { return image->Get<RawImage>()->GetTexture() != back; });
  }
};

TEST_F(Widgets, TheExplorerWithTenThousandCards) {
  Explorer& explorer = Explore(EntriesOf(TenThousand()));
  Do("wait 0", "click Search");
  Stretch("first key of a search", [&] { Play("type a"); });
  Stretch("next key", [&] { Play("type n"); });
  Do("click ClearSearch", "click OpenFilter", "click ByOrder");
  Stretch("another order",
          [&] { Play("click " + Get<Qel::I18n::IBabel>()->Get("card_filter.order.type_A")); });
  Do("click ByTeam");
  Stretch("a filter", [&] { Play("click " + Get<Core::Services::ICardRepository>()->Teams()[0]->label()); });
  Do("click ClearAll", "click CloseFilter");
  // The repeated catalogue gives way to a thousand players before pages are timed by their
  // pictures.
  explorer.Init(EntriesOf(Players(1000)));
  Do("wait 0");
  for (int turn = 0; turn < 2; ++turn) {
    Timed("a page turns", "click NextPage", [&] { return AreDrawn(explorer); });
    Do("wait 0");
  }
  Timed("the lightbox opens", "click " + At(PicturesIn(explorer).at(0)->GetObject()),
        [&] { return AreDrawn(*Find<LightboxMapping>()); });
  Stretch("and pops in", [&] { Play("wait 0.4"); });
  Do("click CloseLightbox");
}

TEST_F(Widgets, MemoryStopsGrowing) {
  Explorer& explorer = Explore(EntriesOf(Players(1000)));  // all different, so that each is composed
  Do("wait 0");
  // The same work twice: if memory stops growing, the second half's figures stay near those of the
  // first.
  for (int half = 0; half < 2; ++half) {
    Stretch("100 page turns", [&] {
      // Turns 40 and 80 go back to the first page and the other 98 go forward, so the explorer
      // isn't left at its last page.
      for (int turn = 1; turn <= 100; ++turn)
        Play(turn % 40 ? "click NextPage\nwait 0.1" : "click FirstPage\nwait 0.1");
    });
    Do("click " + At(PicturesIn(explorer).at(0)->GetObject()));
    Stretch("100 cards in the lightbox", [&] {
      for (int turn = 0; turn < 100; ++turn) Play("click Next\nwait 0.02");
    });
    Do("click CloseLightbox", "click FirstPage");
  }
}

TEST_F(Widgets, TheAssetExplorer) {
  screen->Destroy();
  Get<Qel::Sections::ISwitcher>()->To("Explorer");
  Do("wait 0");
  Timed("a bundle opens", "click players\nclick players", [&] { return Shows("Bundle: players"); });
}
