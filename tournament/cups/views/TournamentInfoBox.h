/*
 * Shows on a button at home how long it is until the next cup, and dresses the button by whether
 * the player can play and by the lobby's style. The mediator listens to the summary's countdown,
 * picks the figures of the evolution or the classic world by a flag on the view, and hands them
 * over. The view turns them into text and sprites and asks no controller itself.
 */
#pragma once

#include "core/controllers/RealtimeControllers.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/render/Sprite.h"
#include "engine/templates/Field.h"
#include "engine/ui/Image.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "tournament/IEntry.h"
#include "tournament/cups/CupLocalizer.h"

namespace Tournament::Views {

// The looks of a button that leads to cups.
struct ButtonStyleMapping : Qel::Mediation::ViewMapping {
  Field<Sprite> BgCanPlay{this, "BgCanPlay"}, BgCanNotPlay{this, "BgCanNotPlay"};
  Field<Sprite> IconDefault{this, "IconDefault"}, IconRegion{this, "IconRegion"}, IconKids{this, "IconKids"};

  // Background and icon are chosen apart: a Kids lobby that can't be played gets BgCanNotPlay with
  // IconKids. A style other than Kids and Region falls to IconDefault.
  void Apply(Image& background, Image& icon, bool canPlay, std::string_view style) const {
    using Style = Core::Models::Config::CupsLobbyStyle;
    background.SetSprite((canPlay ? BgCanPlay : BgCanNotPlay).Get());
    icon.SetSprite((style == Style::Kids     ? IconKids
                    : style == Style::Region ? IconRegion
                                             : IconDefault)
                       .Get());
  }
};

struct TournamentInfoBoxMapping : Qel::Mediation::ViewMapping {
  Field<Label> CountdownText{this, "CountdownText"};
  Field<Image> ButtonBgImage{this, "ButtonBgImage"}, ButtonIcon{this, "ButtonIcon"};
  Field<ButtonStyleMapping> ButtonStyles{this, "ButtonStyles"};
  // One pair of classes serves both worlds: the text, the countdown, the lobbies and the check for
  // playable cups all follow this flag.
  Field<bool> Evolution{this, "Evolution", false};  // shows the evolution world's cups
};

// Tells at home when the next cup begins.
class TournamentInfoBoxView
    : public Qel::Mediation::Mapped<TournamentInfoBoxMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  // Uses the same -1 that Prepare takes for no known cup, so the label has a text of ours before
  // the first real countdown.
  void Init() override { RenderCountdown(-1); }
  bool IsEvolution() const { return ui->Evolution; }
  void Render(int seconds, bool canPlayAnyLobby, std::string_view lobbyStyle) {
    RenderCountdown(seconds);
    ui->ButtonStyles->Apply(*ui->ButtonBgImage, *ui->ButtonIcon, canPlayAnyLobby, lobbyStyle);
  }

 private:
  void RenderCountdown(int seconds) {
    ui->CountdownText->SetText(IsEvolution() ? Localizer->EvolutionCountdownText(seconds)
                                             : Localizer->ClassicCountdownText(seconds));
  }
  Injected<Localizers::ICupLocalizer> Localizer{this};
};

class TournamentInfoBoxMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override {
    earlyListeners.Register(Summary->CountdownChangeSignal, this, &TournamentInfoBoxMediator::Render);
  }
  void Prepare() override {
    // Without a known next cup the text from Init stays, and the button keeps the sprites that it
    // has.
    if (Summary->NextCupInSec() != -1) Render();
  }

  // The box takes over the lobby's style only if there is a single lobby.
  void Render() {
    const auto& config = GameConfigController->Config();
    const bool evolution = View->IsEvolution();
    const auto lobbies = evolution ? config.CupsForEvolution() : config.CupsForClassic();
    // With no lobby or with two, the style is Default; lobbies[0] is read only when the count is
    // 1, so an empty list does no harm.
    View->Render(evolution ? Summary->MinCountdownEvolution() : Summary->MinCountdownClassic(),
                 evolution ? config.CanPlayAnyEvoCups() : config.CanPlayAnyClassicCups(),
                 lobbies.Count() == 1 ? lobbies[0]->style() : Core::Models::Config::CupsLobbyStyle::Default);
  }

  Injected<TournamentInfoBoxView> View{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Controllers::ICupsSummaryController> Summary{this};
};

}  // namespace Tournament::Views
