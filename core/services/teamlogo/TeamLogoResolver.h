/*
 * Loads a team's logo by a path made from its uid, "TeamLogos/t7" for "t7", and keeps nothing
 * between calls.
 */
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/inject/Injected.h"
#include "engine/render/Texture.h"
#include "engine/resources/Resources.h"

namespace Core::Services::TeamLogo {

class ITeamLogoResolver {
 public:
  virtual ~ITeamLogoResolver() = default;
  virtual std::shared_ptr<Texture> Resolve(std::string_view teamUid) const = 0;  // or none
};

class TeamLogoResolver : public ITeamLogoResolver, public Injectable {
 public:
  std::shared_ptr<Texture> Resolve(std::string_view teamUid) const override {
    // Without a uid the path would be just "TeamLogos/", which names no team.
    if (teamUid.empty()) return nullptr;
    return Resources::Current().Load<Texture>("TeamLogos/" + std::string(teamUid));
  }
};

}  // namespace Core::Services::TeamLogo
