#pragma once

#include <string>

#include "base/signals/Signal.h"

class Context;

namespace Ocr {

namespace Services {

// Reads the letters that are printed on a card.
class ICodeScanner {
 public:
  virtual ~ICodeScanner() = default;
  Signal<std::string> PredictionSignal;
  // Raised with what the scanner has read, and what the player has made of it.
  Signal<std::string, std::string> ConfirmationSignal;
  Signal<> CancelSignal, CloseSignal;
  virtual bool IsAvailable() const = 0;
  virtual void Open(const std::string& apiEndpoint, const std::string& apiToken) = 0;
};

}  // namespace Services

struct Bindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace Ocr

namespace Qr {

struct ScannerEvent {
  static constexpr auto Opened = "EVENT_OPENED", Closed = "EVENT_CLOSED";
};

namespace Services {

class IScannerService {
 public:
  virtual ~IScannerService() = default;
  Signal<std::string> ScannerMessage;  // the last message before the scanner closes counts
  Signal<std::string> ScannerEvent;
  virtual void Launch() = 0;
};

}  // namespace Services

struct Bindings {
  static void Perform(::Context& context);  // binds a scanner that does nothing
};

}  // namespace Qr
