#pragma once

#include <optional>

#include "framework/models/EventModel.h"

namespace Codes::Models {

using Qel::Models::Model;

struct RedeemSource {
  static constexpr auto Manual = "manual", Qr = "qr", Ocr = "ocr";
};

// A code and where it comes from. Also the data of the screen "RedeemCode", which redeems it at once.
struct CodeRedeem {
  std::string Code;                           // as it was typed or scanned: only the server judges it
  std::string Source = RedeemSource::Manual;  // for analytics
  bool ExecutionConfirmation = false;

  static CodeRedeem FromManual(std::string code) { return {std::move(code)}; }
  static CodeRedeem FromQr(std::string code) { return {std::move(code), RedeemSource::Qr}; }
  static CodeRedeem FromOcr(std::string code) { return {std::move(code), RedeemSource::Ocr}; }
  static CodeRedeem Confirm(const std::string& code, const std::optional<CodeRedeem>& earlier) {
    CodeRedeem request = earlier.value_or(FromManual(code));
    request.ExecutionConfirmation = true;
    return request;
  }
};

struct CodeEffectCard : Model {
  int card_id() const { return Val("card_id", -1); }
  int amount() const { return Val("amount", 0); }
  bool already_owned() const { return Val("already_owned", false); }
  // The coins that the card was sold for, or can be sold for; -1 if it wasn't, or can't be.
  int burned_for() const { return Val("burned_for", -1); }
  int can_be_burned_for_value() const { return Val("can_be_burned_for_value", -1); }
  bool IsBurned() const { return burned_for() >= 0; }
};

struct CodeEffect : Model {
  const auto& cards() const { return Get<List<std::shared_ptr<CodeEffectCard>>>("cards"); }
  int coins() const { return Val("coins", 0); }
  int pack_id() const { return Val("pack_id", -1); }
  int GrantSize() const { return cards().Count() + (coins() > 0); }
  const CodeEffectCard* FirstCard() const { return cards().IsEmpty() ? nullptr : cards()[0].get(); }
  void Update(ApiObject data) override {
    NestAll<CodeEffectCard>(data, "cards");
    Model::Update(std::move(data));
  }
};
using Effect = std::shared_ptr<CodeEffect>;

struct Notification : Model {
  std::string text() const { return Val("text", ""); }
};

// The server's answer to the latest code. It is empty after a refusal.
struct CodeControllerInfo : Model {
  std::string code() const { return Val("code", ""); }
  bool silent() const { return Val("silent", false); }  // it needs no reward screen
  bool requires_confirmation() const { return Val("requires_confirmation", false); }
  auto notification() const { return Val("notification", std::shared_ptr<Notification>()); }  // or none
  Effect effect() const { return Val("effect", Effect()); }                                   // or none
  Effect RelevantCodeEffect() const { return effect() ? effect() : Val("effect_when_confirmed", Effect()); }
  void Update(ApiObject data) override {
    Clear();
    Nest<Notification>(data, "notification");
    Nest<CodeEffect>(data, "effect");
    Nest<CodeEffect>(data, "effect_when_confirmed");
    Model::Update(std::move(data));
  }
};

struct EnterCodesBonusSummary : Qel::Models::EventModel {
  bool bonus_available() const { return Val("bonus_available", true); }
  bool bonus_unlocked() const { return Val("bonus_unlocked", false); }
  int current_cycle_codes_needed_total() const { return Val("current_cycle_codes_needed_total", 0); }
  int current_cycle_codes_entered() const { return Val("current_cycle_codes_entered", 0); }
  float Progress() const {
    const int total = current_cycle_codes_needed_total();
    return total > 0 ? static_cast<float>(current_cycle_codes_entered()) / static_cast<float>(total) : 0;
  }
};

}  // namespace Codes::Models
