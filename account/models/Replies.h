#pragma once

#include <string>

#include "framework/models/Model.h"

// What a server may ask for instead of signing the player in.
namespace Account::Models {

struct SignupInfo : Qel::Models::Model {
  std::string url() const { return Val("url", ""); }  // of the page where he completes his registration
};

struct MergeInfo : Qel::Models::Model {
  std::string merge_token() const {
    return Val("merge_token", "");
  }  // allows to merge the guest into the account
};

}  // namespace Account::Models
