/*
 * Shows a sponsor's picture for a section chosen in the fields, looked up in the game
 * configuration once at the start. The section is fixed, or depends on whether the player is in
 * the evolution world. If a needed field is unset or no image is configured for the main section,
 * nothing is rendered.
 */
#pragma once

#include "core/controllers/RealtimeControllers.h"
#include "core/services/HostServices.h"
#include "core/views/remoteimage/EngineUIRemoteImage.h"
#include "engine/templates/Field.h"

namespace Core::Models::Config {

// Pairs the sections with their names in text. The parameter has no name because its type alone
// selects this overload, and standing in the namespace of the enum lets argument-dependent lookup
// find it.
constexpr auto NamesOf(SponsorConfig::SponsorSection) {
  using enum SponsorConfig::SponsorSection;
  return NamedValues<SponsorConfig::SponsorSection>({{"none", NONE},
                                                     {"world_main", WorldMain},
                                                     {"world_evolution", WorldEvolution},
                                                     {"world_classic", WorldClassic},
                                                     {"youtuber", Youtuber},
                                                     {"ranking_classic", RankingClassic},
                                                     {"ranking_evolution", RankingEvolution}});
}

}  // namespace Core::Models::Config

namespace Shared::Views {

// The picture that the server names for a sponsored place, as it is when this starts.
class SponsorLogo : public Qel::Mediation::View {
  using Place = Core::Models::Config::SponsorConfig::SponsorSection;

 public:
  Field<Core::Views::RemoteImage::EngineUIRemoteImage> SponsorImage{this, "SponsorImage", Optional};
  Field<Place> Section{this, "Section", Place::NONE};
  Field<Place> SectionForEvolution{this, "SectionForEvolution", Place::NONE};
  Field<bool> UseDifferentSectionsPerWorldState{this, "UseDifferentSectionsPerWorldState", false};

  void Start() override {
    View::Start();
    if (!GameConfigController || !SponsorImage || *Section == Place::NONE) return;
    // With separate sections both must be set; otherwise no picture appears in either world.
    if (UseDifferentSectionsPerWorldState && *SectionForEvolution == Place::NONE) return;
    const auto sponsors = GameConfigController->Config().sponsoring();
    if (sponsors->ImageForSection(Section).empty()) return;
    // The world matters only when the sections differ, so the resolver isn't asked otherwise.
    const bool isEvolution = UseDifferentSectionsPerWorldState && WorldResolver->InEvolution();
    SponsorImage->Render(sponsors->ImageForSection(isEvolution ? SectionForEvolution : Section));
  }

 private:
  Injected<Core::Services::IWorldResolver> WorldResolver{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
};

}  // namespace Shared::Views
