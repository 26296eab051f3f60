/*
 * Builds the achievement popups, which are all driven through one call, Present. AchievementView
 * sets the texts, lets the subclass fill in the rest through Render, and returns a script made of
 * the subclass's Appearance and the destruction of the game object. The mappings say which parts
 * of a template a view works with. Mappings and views are layered by inheritance, so the level and
 * division popups reuse the confirmed one and replace only its Render. The reward widgets are
 * nested mappings, which get their views while a popup is being rendered.
 */
#pragma once

#include "cards/sound/SoundManager.h"
#include "core/views/transientwindows/TransientUpperWindowView.h"
#include "core/views/users/UserLevelView.h"
#include "engine/animation/Animator.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScrollView.h"
#include "framework/notifications/PopupQueue.h"
#include "framework/queues/Q.h"
#include "meta/achievements/AchievementLocalizer.h"
#include "meta/achievements/RewardViews.h"
#include "shop/packopening/PackOpening.h"

// The five kinds of popup. Each is made for one achievement.
namespace Achievements::Views {

using Core::Views::TransientWindows::TransientUpperWindowView;
using Core::Views::TransientWindows::TransientWindowMapping;
using Qel::Queues::Step;

// Whoever presents a popup knows it only by this interface and doesn't own it. The presented step
// ends with the destruction of the view, so a reference to it must not be used after that.
class IAchievementView {
 public:
  virtual ~IAchievementView() = default;
  // The step shows the popup, waits, hides it and destroys the view.
  virtual Step Present(const Achievement& achievement) = 0;
};

// Base is a parameter so that the same two labels can sit on a plain view mapping or on that of a
// transient window.
template <class Base = ViewMapping>
struct AchievementMapping : Base {
  // A template may leave out either label, which is why Present tests each one before writing to
  // it.
  Field<Label> Title{this, "Title", Optional}, Message{this, "Message", Optional};
};

// Adds the widgets for the type, the amounts and the emblem option. The obtrusive popup and the
// transient banner share them.
template <class Base>
struct RewardMapping : AchievementMapping<Base> {
  Field<CanvasGroup> Achievement{this, "Achievement"};
  Field<AchievementTypeMapping> AchievementIcon{this, "AchievementIcon"};
  Field<EffectMapping> AchievementEffect{this, "AchievementEffect"};
  Field<EmblemOptionMapping> EmblemOption{this, "EmblemOption"};

  // Attaches a view to each nested mapping and fills it, then sets the whole group to alpha 0. The
  // content is complete but invisible from here on, so the appearance has to raise the alpha
  // again.
  void RenderUnseen(const Models::Achievement& achievement) const {
    AchievementIcon->AddView<AchievementTypeView>()->Render(achievement);
    AchievementEffect->AddView<EffectView>()->Render(achievement);
    EmblemOption->AddView<EmblemOptionView>()->Render(achievement);
    Achievement->SetAlpha(0);
  }
};

// Base is the view class to build on, a plain one unless the popup needs the behaviour of a
// window, as the banner does. It depends on the template parameters, so inherited members such as
// ui and lifetime must be reached through this->.
template <class Mapping, class Base = Qel::Mediation::View>
class AchievementView : public Qel::Mediation::Mapped<Mapping, Base>, public IAchievementView {
 public:
  // The texts and Render are done at once, during this call, and Appearance() is called after
  // them, so it can count on a filled view. The destruction is only a later step of the script: it
  // waits until the appearance is over.
  Step Present(const Achievement& achievement) override {
    using Qel::Queues::Q;
    if (this->ui->Title) this->ui->Title->SetText(AchievementLocalizer->Title(achievement));
    if (this->ui->Message) this->ui->Message->SetText(AchievementLocalizer->Sub(achievement));
    Render(achievement);
    return Q::Script(Appearance(), Q::Delegation(this->lifetime, [this] { this->GetObject().Destroy(); }));
  }

 protected:
  // Runs after Title and Message have been set, so a subclass can still replace these texts.
  virtual void Render(const Achievement& achievement) = 0;
  virtual Step Appearance() = 0;  // shows the popup and ends when it has gone again
  void PlaySound() { SoundManager->Effect().Play(Utils::Sound::Effect::Achievement); }

  Injected<IAchievementLocalizer> AchievementLocalizer{this};

 private:
  // Private, so subclasses use this manager only through PlaySound.
  Injected<Utils::Sound::ISoundManager> SoundManager{this};
};

// Dialog and Backdrop are separate canvas groups, so each can have an alpha of its own.
struct ConfirmedAchievementMapping : AchievementMapping<> {
  Field<CanvasGroup> Dialog{this, "Dialog"}, Backdrop{this, "Backdrop"};
  Field<Button> ConfirmButton{this, "ConfirmButton"};
  Field<Object> RewardHolder{this, "RewardHolder"};
  Field<Label> RewardLabel{this, "RewardLabel"};
};

// Both overrides are protected, not private as in the leaf views, so that a derived popup can call
// them from its own version.
class ConfirmedAchievementView : public AchievementView<ConfirmedAchievementMapping> {
 protected:
  void Render(const Achievement& achievement) override;
  Step Appearance() override;
};

struct LevelUpAchievementMapping : ConfirmedAchievementMapping {
  Field<Core::Views::Users::UserLevelMapping> NewUserLevel{this, "NewUserLevel"};
};

// Mapped is applied once more on top of the confirmed view, which gives this class the larger
// mapping with NewUserLevel. Appearance is inherited unchanged.
class LevelUpAchievementView
    : public Qel::Mediation::Mapped<LevelUpAchievementMapping, ConfirmedAchievementView> {
  void Render(const Achievement& achievement) override;
};

struct DivisionAchievementMapping : ConfirmedAchievementMapping {
  Field<Core::Views::Users::UserDivisionMapping> UserDivision{this, "UserDivision"};
  Field<Object> WinnerHolder{this, "WinnerHolder"}, PromotedHolder{this, "PromotedHolder"},
      StayedHolder{this, "StayedHolder"}, RelegatedHolder{this, "RelegatedHolder"};
};

// Built like the level popup: a wider mapping and its own Render, with the inherited Appearance.
class DivisionAchievementView
    : public Qel::Mediation::Mapped<DivisionAchievementMapping, ConfirmedAchievementView> {
  void Render(const Achievement& achievement) override;
};

struct ObtrusiveAchievementMapping : RewardMapping<ViewMapping> {
  Field<Button> CloseButton{this, "CloseButton"};
  Field<CanvasGroup> Backdrop{this, "Backdrop"};
  Field<ScrollView> CardsScrollRect{this, "CardsScrollRect"};
  // Brings an EmblemOption of its own, besides the one inherited from RewardMapping, so there are
  // two places for the option in this template.
  Field<RewardedCardsMapping> Cards{this, "Cards"};
  Field<Object> WithoutCards{this, "WithoutCards"};
};

class ObtrusiveAchievementView : public AchievementView<ObtrusiveAchievementMapping> {
  void Render(const Achievement& achievement) override;
  Step Appearance() override;
};

struct PackOpeningAchievementMapping : AchievementMapping<> {
  Field<::Animator> Animator{this, "Animator"};
  Field<EffectMapping> Effects{this, "Effects"};
  // Both times are fields of the mapping and not constants in the code, so they belong to the
  // template.
  Field<float> AllInTimeout{this, "AllInTimeout"}, MainInfoOutTimeout{this, "MainInfoOutTimeout"};
};

// The words above a pack; the pack itself is the shop's.
class PackOpeningAchievementView : public AchievementView<PackOpeningAchievementMapping> {
  void Render(const Achievement& achievement) override;
  Step Appearance() override;
  Step Clip(const char* state, int layer) const;

  Injected<PackOpening::PackOpeningSignals> PackOpeningSignals{this};
  Injected<PackOpening::IPackOpeningPresenter> PackOpeningPresenter{this};
  PackOpening::IPackOpening pack;
};

// Uses the window's mapping as its base because the view is built on TransientUpperWindowView.
struct TransientAchievementMapping : RewardMapping<TransientWindowMapping> {
  Field<Object> Cover{this, "Cover"};  // takes the presses while the banner makes way
};

// A banner that comes and goes by itself. The player can also tap it away, or hold it while it leaves. It makes way for
// a popup that he waits for, or doesn't even come: whoever has bought a pack and doesn't see it buys another.
class TransientAchievementView
    : public AchievementView<TransientAchievementMapping, TransientUpperWindowView> {
 public:
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void Update() override;

 private:
  void Render(const Achievement& achievement) override { ui->RenderUnseen(achievement); }
  Step Appearance() override;
  void Close() override;
  void Hiding() override {}  // it can still be held
  // Empties finish before calling what it held, so one callback can't run twice and may itself set
  // a new one. Calling an empty std::function throws, so finish must be set before the banner is
  // hidden.
  void OnHidden() override { std::exchange(finish, {})(); }
  float OutDuration() const override;

  Injected<Qel::Notifications::IPopupQueue> PopupQueue{this};
  std::function<void()> finish;
  double pressTime = 0;
  bool isDismissed = false;
};

}  // namespace Achievements::Views
