#pragma once

#include "core/models/Error.h"
#include "shop/codes/Models.h"

class Context;

// The codes that are printed on cards. The server alone knows whether one is good, and what it gives.
namespace Codes {

namespace Sections {
inline constexpr const char *Redeem = "RedeemCode", *SingleItem = "CodeObjectiveSingleItem",
                            *MultipleItems = "CodeObjectiveMultipleItems";
}

struct CodeNormalizer {
  // The code in an address: what follows the first "c/" or "code/".
  static std::string GetCodeFromUrl(const std::string& url, const std::string& fallback = "");
};

namespace Controllers {

// Both requests block input until they are answered.
class ICodeController {
 public:
  virtual ~ICodeController() = default;
  Signal<> ValidCodeSignal;
  Signal<std::shared_ptr<Core::Models::Error>> ErrorSignal;
  Models::CodeControllerInfo Info;
  Models::EnterCodesBonusSummary BonusInfo;
  std::optional<Models::CodeRedeem> LastRedeem;
  std::string Source() const { return LastRedeem ? LastRedeem->Source : Models::RedeemSource::Manual; }

  virtual void Redeem(const Models::CodeRedeem& code) = 0;
  virtual void RequestEnterCodesBonusSummary() = 0;
  virtual void ShowEnterCodesBonusPopup() = 0;  // once a fresh summary has come
  // Only reports to the server, which doesn't answer.
  virtual void ScanCode(const std::string& predictedCode, const std::string& finalCode) = 0;
  // Whether the server has answered this very text since the program started.
  virtual bool HasAlreadyTried(const std::string& code) const = 0;
};

}  // namespace Controllers

namespace Services {

class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual Signal<>& CardBurnedSignal() = 0;  // of every card, wherever it was burned
  virtual void BurnCard(int cardId, int burnValue) = 0;
};

}  // namespace Services

struct Bindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace Codes
