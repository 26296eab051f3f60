/*
 * Declares what the scoreboard is made of: mappings that name the parts of the template, two small
 * views that switch their widget on and off, and the mediator that connects panels with models.
 * The mediator adds the small views to the Busy and Trainer parts of a panel while it binds the
 * player, and calls their Render from then on.
 */
#pragma once

#include "cards/composedcardrenderer/behaviours/EngineUICardImage.h"
#include "cards/shared/behaviours/OverlayHolders.h"
#include "core/services/ICardRepository.h"
#include "core/views/countdown/Countdowns.h"
#include "core/views/users/UserItemView.h"
#include "engine/mediation/Mapped.h"
#include "match/localizers/GameLocalizer.h"
#include "match/views/classic/hud/QuickChat.h"

// The scoreboard: team A on the left, whoever that is.
namespace Match::Views::Classic::Hud {

struct BusyMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Widget{this, "Widget"};
  Field<Core::Views::Countdown::CountdownHolder> Countdown{this, "Countdown"};
  // The leading colons are needed, because the field's own name hides the type Label inside this
  // struct.
  Field<::Label> Label{this, "Label"};
};

// Why the match waits for a player.
class BusyView : public Qel::Mediation::Mapped<BusyMapping> {
 public:
  // The animation needs the mapped widget, so it is created here and not with the member. Render
  // uses it unchecked and must come later.
  void PostConstruct() override { pop.emplace(*ui->Widget); }
  // Null stands for a player who is not busy, and switches the widget off.
  void Render(const Models::Busy* busy);

 private:
  Injected<Localizers::IGameLocalizer> Localizer{this};
  std::optional<Qel::UI::Animation::Pop> pop;
};

struct TrainerMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Widget{this, "Widget"};
  Field<ComposedCardRenderer::Behaviours::EngineUICardImage> Texture{this, "Texture"};
  Field<Shared::Behaviours::EngineUICardOverlayHolder> Overlay{this, "Overlay"};
};

class TrainerView : public Qel::Mediation::Mapped<TrainerMapping> {
 public:
  void PostConstruct() override { fade.emplace(*ui->Widget); }
  // If the repository has no card for the id and returns null, the widget fades out.
  void Render(int trainerId);

 private:
  Injected<Core::Services::ICardRepository> CardRepository{this};
  std::optional<Qel::UI::Animation::Fade> fade;
};

struct TeamMapping : Qel::Mediation::ViewMapping {
  Field<Label> ScoreLabel{this, "ScoreLabel"};
  Field<Core::Views::Users::UserItemMapping> User{this, "User"};
  Field<BusyMapping> Busy{this, "Busy"};
  Field<TrainerMapping> Trainer{this, "Trainer"};
  Field<ChatBubbleMapping> ChatBubble{this, "ChatBubble"};
  // Keeps the name clear of the mute button, which only the opponent has.
  Field<Object> MuteRoom{this, "MuteRoom"};
};

struct TeamsMapping : Qel::Mediation::ViewMapping {
  Field<TeamMapping> TeamA{this, "TeamA"}, TeamB{this, "TeamB"};
};

class TeamsView : public Qel::Mediation::View {};

class TeamsMediator : public Qel::Mediation::Mapped<TeamsMapping, Base::GameMediator> {
  void OnMatchReady() override;
  void BindScore(TeamMapping& ui, Models::Team& team);
  void BindPlayer(TeamMapping& ui, Models::Player& player);

  Injected<Localizers::IGameLocalizer> Localizer{this};
  // Set at the first ready event and never cleared, so one mediator binds once.
  bool isBound = false;
};

}  // namespace Match::Views::Classic::Hud
