/*
 * Times a capture and the gallery when a thousand screenshots are kept already, which shows
 * whether their number slows either down.
 */
#include "bench/stretches/Played.h"
#include "tests/meta/ScreenshotsTest.h"

using Screenshots = Played<ScreenshotsTest>;

TEST_F(Screenshots, ACaptureAndAGalleryOfAThousand) {
  Keep(1000);
  GoHome();
  OpenAlbum();
  Journey& journey = program->journey;
  Stretch("a capture, until its window stands", [&] {
    // Counts from the click to the saved message. An error line ends the loop too, so a failed
    // capture doesn't run forever.
    const double took = MillisecondsOf([&] {
      journey.Do("click Screenshot");
      while (!Shows("screenshots.saved") && !HasErrorLines()) journey.Frame();
    });
    std::cout << "  the thumbnail shows after " << took << " ms\n";
    journey.Wait(0.5);
  });
  Do("click CloseScreenshot", "click Back", "click More");
  Stretch("the gallery opens", [&] { journey.DoAll("click Screenshots\nwait 1"); });
  Stretch("its page is turned", [&] { journey.DoAll("click NextPage\nwait 0.3"); });
}
