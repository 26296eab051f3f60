/*
 * Runs a lobby screen that lists cups with their countdowns and lets the player join one or ask
 * for a reminder. The section's mediator receives the lobby's config, fills the header and joins
 * the lobby, while a second mediator filters and orders the controller's cups and hands them to
 * the list. A row only sends signals with the uid of its cup; the section's mediator turns them
 * into a reminder or a switch to the section "Cup". Rows are filled again when the user's info or
 * the reminders change, and refresh their countdown and join button every second.
 */
#include "tournament/cups/views/CupsLobby.h"

#include "core/models/evented/EventCollectionFilter.h"
#include "engine/inject/Context.h"
#include "engine/mediation/Mapped.h"
#include "engine/runtime/EngineBeat.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "framework/notifications/Notifier.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/listview/RectTransformListView.h"
#include "tournament/cups/IPlugin.h"
#include "tournament/cups/TournamentSignals.h"
#include "tournament/cups/controllers/ComingCups.h"
#include "tournament/cups/controllers/CupsLobbyController.h"
#include "tournament/cups/views/Shared.h"

namespace Tournament::Views::CupsLobby {

namespace {

using namespace Qel::Sections::ViewBased;
using namespace Qel::UI::ListView;
using Core::Models::Config::CupsLobbyConfig;
using Models::Cup;

struct CupMapping : Qel::Mediation::ViewMapping {
  Field<Label> TitleLabel{this, "TitleLabel"}, StartTimeLabel{this, "StartTimeLabel"};
  Field<Label> PlayersLabel{this, "PlayersLabel"}, CountdownLabel{this, "CountdownLabel"};
  Field<Object> CupInProgress{this, "CupInProgress"};
  Field<Button> JoinButton{this, "JoinButton"};
  Field<Qel::UI::Tooltip::TooltipArea> Tooltip{this, "Tooltip"};
  Field<CupBrandMapping> CupBrand{this, "CupBrand"};
  Field<CupRestrictionMapping> Restriction{this, "Restriction"};
  Field<Button> RemindButton{this, "RemindButton"};
  Field<Label> RemindInfoText{this, "RemindInfoText"}, RemindTimeText{this, "RemindTimeText"};
  Field<Object> RemindCheckmark{this, "RemindCheckmark"};
};

class CupView : public Qel::Mediation::Mapped<CupMapping, RectTransformItemView<Cup>> {
 public:
  // The brand view has to exist before Clear, which empties it. RemindInfoText doesn't depend on
  // the cup, so it is set just once.
  void PostConstruct() override {
    ui->RemindInfoText->SetText(Localizer->JoinInfoShort());
    brand = ui->CupBrand->AddView<CupBrandView>();
    restriction = ui->Restriction->AddView<CupRestrictionView>();
    UIHelper::DetectClick(*ui->RemindButton, {this, &CupView::Remind});
    UIHelper::DetectClick(*ui->JoinButton, {this, &CupView::Join});
    SecondsBeat->BeatSignal().AddListener(lifetime, this, &CupView::RenderCountdown);
    Clear();
  }

  void Fill(const std::shared_ptr<Cup>& model, int) override {
    // When a cup begins, the others move up. Whoever presses in that moment means the one that was here.
    if (cup && model && cup->uid() != model->uid()) Graphic::Renew(GetObject());
    cup = model;
    // From here on cup is set, which RenderRemind relies on.
    if (!cup) return Clear();
    const auto config = cup->config();
    auto info = Localizer->Info(*cup);
    ui->TitleLabel->SetText(config->label());
    ui->StartTimeLabel->SetText(cup->pretty_start_date());
    ui->PlayersLabel->SetText(Localizer->Players(*cup));
    // Moves the texts out of info, so they can't be used after this line.
    ui->Tooltip->Fill(std::move(info.Title), std::move(info.Description));
    brand->Render(config->cup_brand());
    restriction->Render(*cup);
    RenderCountdown();
    // The reminder state isn't part of the cup, so it is asked for on each filling. That is why
    // the list has to be refilled when the reminders change.
    RenderRemind(Reminders->HasReminderForCup(cup->uid()));
    GetObject().SetActive(true);
  }

  void Clear() override {
    // With no cup, the beat and the clicks do nothing until the next Fill.
    cup = nullptr;
    for (const auto* label : {&ui->TitleLabel, &ui->StartTimeLabel, &ui->PlayersLabel, &ui->CountdownLabel})
      (*label)->SetText("");
    ui->CupInProgress->SetActive(false);
    ui->JoinButton->SetInteractable(false);
    ui->RemindButton->SetInteractable(false);
    ui->Tooltip->Clear();
    brand->Clear();
    GetObject().SetActive(false);
  }

 private:
  void RenderCountdown() {
    // The beat goes on for empty rows too.
    if (!cup) return;
    const bool hasStarted = cup->HasStarted();
    ui->CountdownLabel->SetText(
        Localizer->ShortCountdownText(Models::WholeSeconds(cup->TimeUntilStart()), true));
    ui->CountdownLabel->GetObject().SetActive(!hasStarted);
    ui->CupInProgress->SetActive(hasStarted);
    // Asked anew each second, so the button goes dead on the first beat after the start, without a
    // new filling.
    ui->JoinButton->SetInteractable(!hasStarted && JoinValidator->CanJoinCup(*cup));
  }
  // Needs a cup. With a reminder set, the checkmark takes the place of the time and the button
  // can't be pressed again.
  void RenderRemind(bool isReminded) {
    ui->RemindButton->SetInteractable(!isReminded);
    ui->RemindCheckmark->SetActive(isReminded);
    ui->RemindTimeText->GetObject().SetActive(!isReminded);
    ui->RemindTimeText->SetText(cup->pretty_join_date());
  }

  void Remind() {
    if (!cup) return;
    Signals->RemindCupSignal.Dispatch(cup->uid());
    // Shows the checkmark at once instead of waiting for the reminders to change. The next Fill
    // replaces it with what the controller says.
    RenderRemind(true);
  }
  void Join() {
    if (cup) Signals->JoinCupSignal.Dispatch(cup->uid());
  }

  Injected<Qel::Timing::IBeat> SecondsBeat{this, Qel::Timing::BeatType::BySecond};
  Injected<Localizers::ICupLocalizer> Localizer{this};
  Injected<Services::CupJoinValidator> JoinValidator{this};
  Injected<Controllers::CupsReminderController> Reminders{this};
  Injected<TournamentSignals> Signals{this};
  Ref<CupBrandView> brand;
  Ref<CupRestrictionView> restriction;
  std::shared_ptr<Cup> cup;
};

// Adds no fields, but gives the list a type of its own that NameTypes can register.
struct CupsMapping : RectTransformListMapping {};

class CupsView : public RectTransformListView<Cup>, public ISubSectionView {
  void Init() override {}
  RectTransformItemView<Cup>* AddItemView(RectTransformSlotView& slot) override {
    return slot.GetObject().Add<CupView>();
  }
};

class CupsMediator : public SubSectionMediator {
  void Init() override {
    using namespace Models::Filters;
    const auto remover =
        std::make_shared<Core::Models::Filters::RemoveFilter<Cup>>(std::make_shared<UnavailableCupRemover>());
    // Unavailable cups are taken out by the first filter, and the second one orders the list.
    cups.emplace(LobbyController->Cups, List<Filtered::Filter>{remover, std::make_shared<CupsOrder>()});
    const auto refill = [this] {
      // The signals may come before Activate has given the view its collection, and then there is
      // nothing to refill.
      if (View->Collection) View->Refill();
    };
    earlyListeners.Register(LobbyController->UserRelatedInfo, refill).Register(Reminders->Info, refill);
  }
  void Activate() override {
    // Needs the collection made in Init, which Deactivate drops.
    View->InitCollection(cups->Items);
    View->ScrollBack();
  }
  void Deactivate() override { cups.reset(); }

  using Filtered = Core::Models::Evented::EventCollectionFilter<Cup>;
  Injected<CupsView> View{this};
  Injected<Controllers::ICupsLobbyController> LobbyController{this};
  Injected<Controllers::CupsReminderController> Reminders{this};
  std::optional<Filtered> cups;
};

struct CupsLobbyMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Label> TitleText{this, "TitleText"}, InfoText{this, "InfoText"};
  Field<Label> CardSumValueText{this, "CardSumValueText"};
  Field<Object> CardSumHolder{this, "CardSumHolder"};
  Field<CupsMapping> Cups{this, "Cups"};
};

class CupsLobbyView : public DialogSectionView<CupsLobbyMapping, Transition::FromRight> {
 public:
  void Init() override { ui->Cups->AddView<CupsView>(); }
  void InitLobby(const CupsLobbyConfig& config) {
    ui->TitleText->SetText(config.title());
    ui->InfoText->SetText(config.info());
    // Stays empty until the user's info arrives through Render.
    ui->CardSumValueText->SetText("");
    // The card sum is hidden for the game type "evolution" and shown for all others.
    ui->CardSumHolder->SetActive(config.game_type() != "evolution");
  }
  void Render(const Core::Models::UserRelatedInfo& info) {
    const int sum = info.lineup_card_sum();
    // A negative sum means that there is none to show, while 0 is shown as a number.
    ui->CardSumValueText->SetText(sum < 0 ? "" : TypeLocalizer->HumanNumber(sum));
  }

 private:
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

class CupsLobbyMediator : public SectionRealtimeMediator {
  void Init(const Value& data) override {
    // The section's data must hold a config, as it is used unchecked in the next line. It is kept
    // because ResolveDoor needs the room name later.
    lobby = data.As<std::shared_ptr<CupsLobbyConfig>>();
    View->InitLobby(*lobby);
    earlyListeners.Register(LobbyController->UserRelatedInfo,
                            [this] { View->Render(LobbyController->UserRelatedInfo); });
    // The rows send these signals. Handling them here keeps the rows free of the switcher and of
    // changes to the reminders.
    listeners
        .Register(Signals->RemindCupSignal,
                  [this](const std::string& uid) { Reminders->AddCupReminder(uid); })
        .Register(Signals->JoinCupSignal, [this](const std::string& uid) { Switcher->To("Cup", uid); });
    // Comes after the registrations, so that the listeners are in place for whatever joining
    // brings.
    LobbyController->JoinLobby();
  }

  SectionRealtimeDoor ResolveDoor() override { return DoorTo(Plugin->RoomForCupLobby(lobby->room_name())); }
  void OnDoorError() override {
    // Goes back only through the callback of the error message, and the callback is tied to the
    // lifetime of this mediator.
    Notifier->ShowError("lobby.error.join_lobby", "", "", {lifetime, [this] { Switcher->Back(); }});
  }

  Injected<CupsLobbyView> View{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Services::IPlugin> Plugin{this};
  Injected<Controllers::ICupsLobbyController> LobbyController{this};
  Injected<Controllers::CupsReminderController> Reminders{this};
  Injected<TournamentSignals> Signals{this};
  std::shared_ptr<CupsLobbyConfig> lobby;
};

}  // namespace

// The list needs its own binding besides the section's, since a separate mediator feeds it.
void Bind(Context& context) {
  context.injector.Get<Qel::Sections::ISwitcher>()->Map<CupsLobbyView>(
      "CupsLobby", "Tournament/Sections/Section - CupsLobby");
  context.mediation.Bind<CupsLobbyView>().To<CupsLobbyMediator>();
  context.mediation.Bind<CupsView>().To<CupsMediator>();
}

void NameTypes() {
  Class::Name<CupsLobbyMapping>("CupsLobbyMapping");
  Class::Names<CupsMapping, CupMapping>("CupsLobby");
}

}  // namespace Tournament::Views::CupsLobby
