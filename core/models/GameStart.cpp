/*
 * Splits the message that starts a match into typed parts, leaving a part null when its key holds
 * no object.
 */
#include "core/models/GameStart.h"

namespace Core::Models {

namespace {

template <class T>
std::shared_ptr<T> PartOrNull(const ApiObject& payload, const char* name) {
  const auto* part = payload.Get(name).If<ApiObject>();
  return part ? Make<T>(*part) : nullptr;
}

}  // namespace

GameStart GameStart::From(const ApiObject& payload) {
  const auto* tracking = payload.Get("tracking").If<ApiObject>();
  // The order must follow the fields of `GameStart`. Evolution and head-to-head share one type, so
  // the compiler would accept them swapped.
  return {PartOrNull<Core::Models::MatchInfo>(payload, "match"),
          PartOrNull<ClassicGameStart>(payload, "classic"),
          PartOrNull<EvolutionGameStart>(payload, "evolution"),
          PartOrNull<HeadToHeadGameStart>(payload, "head_to_head"), tracking ? *tracking : ApiObject()};
}

}  // namespace Core::Models
