#pragma once

#include <string>

#include "framework/models/Model.h"

// What a server may ask for instead of signing the player in.
namespace Account::Models {

struct SignupInfo : Qel::Models::Model {
  std::string url() const { return Val("url", ""); }  // of the page where he completes his registration
};

struct MergeInfo : Qel::Models::Model {
  // Allows the guest to be merged into the account.
  std::string merge_token() const { return Val("merge_token", ""); }
};

}  // namespace Account::Models
