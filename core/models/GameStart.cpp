#include "core/models/GameStart.h"

namespace Core::Models {

namespace {

template <class T>
std::shared_ptr<T> PartOf(const ApiObject& payload, const char* name) {
  const auto* part = payload.Get(name).If<ApiObject>();
  return part ? Make<T>(*part) : nullptr;
}

}  // namespace

GameStart GameStart::From(const ApiObject& payload) {
  const auto* tracking = payload.Get("tracking").If<ApiObject>();
  return {PartOf<Core::Models::MatchInfo>(payload, "match"), PartOf<ClassicGameStart>(payload, "classic"),
          PartOf<EvolutionGameStart>(payload, "evolution"),
          PartOf<HeadToHeadGameStart>(payload, "head_to_head"), tracking ? *tracking : ApiObject()};
}

}  // namespace Core::Models
