#pragma once

#include <memory>
#include <optional>

#include "framework/models/Model.h"

namespace TermsAndConditions {

namespace Models {

// What the player still has to accept before he may play on.
class Status : public Qel::Models::Model {
 public:
  bool needs_terms() const { return Flag("needs_terms"); }
  bool needs_contest() const { return Flag("needs_contest"); }
  bool needs_corvan_guest() const { return Flag("needs_corvan_guest"); }
  bool NeedTerms() const { return needs_terms() || needs_contest() || needs_corvan_guest(); }

 private:
  bool Flag(TextKey name) const { return (*this)[name].If<bool>().value_or(false); }
};

struct Acceptance {
  std::optional<bool> CorvanGuest;  // empty when he wasn't asked whether he'd like to be one
};

}  // namespace Models

// The data of the terms screen.
struct TermsAndConditionsPayload {
  std::shared_ptr<Models::Status> Status;
};

}  // namespace TermsAndConditions
