#pragma once

#include <string>
#include <vector>

#include "base/Promise.h"
#include "base/signals/Signal.h"

class Context;

// Shows the packs that the server opens, each as a popup in its turn.
namespace PackOpening {

struct IPackCard {
  int CardId = -1, Amount = -1;
  int BurnedFor = -1;  // the coins that replaced the card, if the player had enough copies
};

struct IPackOpening {
  std::string PackType = "standard";
  std::vector<IPackCard> Cards;
  bool ClickToOpen = false;  // otherwise it opens by itself
};

namespace VerticalPositions {
enum class Positions { Center, Bottom };
}

struct PackOpeningSignals {
  Signal<> ReceivePackSignal, FinishedSignal, ContinueSignal, OpenPackSignal, PackOpenedSignal,
      CardsVisibleSignal, CardsOutSignal, CleanMemory;
  Signal<int, bool> SwitchLightbox;  // the index of the card to show, and whether it lies to the right
};

// One pack at a time: callers go through the popup queue.
class IPackOpeningPresenter {
 public:
  virtual ~IPackOpeningPresenter() = default;
  // The promise is kept once the pack has gone.
  virtual Promise<> ReceivePack(IPackOpening info, VerticalPositions::Positions position) = 0;
};

namespace Services {
class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual void MemoryCleanUp() = 0;
};
}  // namespace Services

struct Bindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace PackOpening
