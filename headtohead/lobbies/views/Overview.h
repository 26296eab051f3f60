/*
 * Binds the lobby screen's named objects, declares the view that fills them and the mediator that
 * runs them. The mediator holds the lobby and names the realtime room that belongs to it; once
 * that door opens, it asks the matchmaking controller for an opponent. The view gets only data to
 * draw: the game type, the period and the matchmaking states. Leaving the screen resets the lobby
 * controller.
 */
#pragma once

#include "core/localizers/ITypeLocalizer.h"
#include "core/views/users/UserLevelView.h"
#include "framework/i18n/IBabel.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "headtohead/lobbies/IPlugin.h"
#include "headtohead/lobbies/controllers/LobbyController.h"
#include "headtohead/lobbies/models/GameLobby.h"
#include "headtohead/lobbies/views/Matchmaking.h"

// The screen of one lobby. The search begins as soon as the player is in its room.
namespace Lobbies::Views::Overview {

struct OverviewMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Views::Matchmaking::MatchmakingMapping> Matchmaking{this, "Matchmaking"};
  Field<Core::Views::Users::GameModeMapping> GameMode{this, "GameMode"};
  Field<Label> Title{this, "Title"};
  Field<Object> CompetitivePeriodInfo{this, "CompetitivePeriodInfo"};
  Field<Object> NonCompetitivePeriodInfo{this, "NonCompetitivePeriodInfo"};
  Field<Label> NonCompetitivePeriodInfoText{this, "NonCompetitivePeriodInfoText"};
  // The other half of the picture, while the player searches and when he has found somebody.
  Field<CanvasGroup> Strangers{this, "Strangers"};
  Field<CanvasGroup> Rival{this, "Rival"};
};

class OverviewView
    : public Qel::Sections::ViewBased::DialogSectionView<OverviewMapping, Transition::FromRight> {
 public:
  void Init() override;
  void RenderGameMode(const std::string& gameType);
  void RenderPeriodInfo(const Models::Matchmaking::PeriodInfo& period);
  // Takes the whole state machine instead of a single state, so the choice between strangers and
  // rival is made in the view.
  void RenderOtherHalf(const Controllers::MatchmakingMachine& states);

 private:
  Injected<Core::Localizers::ITypeLocalizer> Localizer{this};
  Ref<Core::Views::Users::GameModeView> gameMode;
  // Both are empty until they are given a value, so they must be set before a fade is played.
  std::optional<Qel::UI::Animation::Fade> strangers, rival;
};

class OverviewMediator : public Qel::Sections::ViewBased::SectionRealtimeMediator {
  void Init(const Value& data) override;
  void Cleanup() override { LobbyController->Reset(); }
  // Reads `lobby` without a check, so the lobby must be known before the door is resolved.
  Qel::Sections::ViewBased::SectionRealtimeDoor ResolveDoor() override {
    return DoorTo(Plugin->RoomForLobby(lobby->room_name()));
  }
  // The request waits for the room, so a failed door never starts a search from here.
  void OnDoorSuccess() override { MatchmakingController->Request(); }
  void OnDoorError() override;

  Injected<OverviewView> View{this};
  Injected<Controllers::ILobbyController> LobbyController{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Services::IPlugin> Plugin{this};
  Injected<Controllers::IMatchmakingController> MatchmakingController{this};
  std::shared_ptr<Models::GameLobby> lobby;
};

}  // namespace Lobbies::Views::Overview
