/*
 * Talks to the server about line-ups and keeps the results. Requests go out by message name, and
 * the handlers registered in `PostConstruct` take the answers, update the model and dispatch a
 * signal for the views. One controller holds the list, the other the single line-up in the editor
 * together with its boosts and the state of the visit. Edits lead to validation through the
 * line-up's own signal, so its listeners must be replaced whenever the line-up is. The schemas at
 * the top describe the fields of these messages.
 */
#include "collection/lineups/Controllers.h"

#include "core/controllers/IUserController.h"
#include "core/controllers/base/ApiController.h"
#include "core/controllers/base/ListController.h"
#include "core/schemas/SchemaObjects.h"
#include "engine/inject/Injector.h"
#include "framework/i18n/IBabel.h"

namespace Lineups {

using Qel::Remote::ApiCollection;

namespace {

namespace Message::Lineup {
// The same constants serve the schemas, the requests and the answer handlers, so the three can't
// drift apart.
constexpr const char *List = "Lineup.List", *Delete = "Lineup.Delete", *Duplicate = "Lineup.Duplicate",
                     *ForceLeaveEdit = "Lineup.ForceLeaveEdit", *SetActive = "Lineup.SetActive",
                     *EditOrCreate = "Lineup.EditOrCreate", *Autocomplete = "Lineup.Autocomplete",
                     *Save = "Lineup.Save", *Validate = "Lineup.Validate";
}

// The slots, and the add-ons that hold a card.
ApiObject CardsOf(const Models::EditLineup& lineup) {
  // A line-up without add-ons sends no "addon_cards" at all. One that has add-ons, but none with a
  // card, sends an empty collection.
  ApiObject request{{"slots", lineup.slots()}};
  if (lineup.addon_cards.Addons.IsEmpty()) return request;
  ApiCollection chosen;
  for (const auto& addon : lineup.addon_cards.Addons)
    if (addon->HasCard()) chosen.Add(ApiObject{{"card_id", addon->card_id()}, {"type", addon->type()}});
  request["addon_cards"] = std::move(chosen);
  return request;
}

}  // namespace

// Builds the messages by adding up small schemas. `Cards` is part of saving, validating,
// autocompletion, the list and the editor's answer, so a change to it reaches all of them.
Schemas::LineupSchemas::LineupSchemas() {
  using namespace Core::Schemas::SchemaObjects;
  namespace Names = Message::Lineup;
  const BasicSchema AddonCardConfig{
      {"card_id", Integer}, {"type", String}, {"possible_card_ids", IntegerArray}};
  const BasicSchema Cards{{"slots", IntegerArray}, {"addon_cards", ArrayOf(AddonCardConfig)}};
  const BasicSchema Uid{{"lineup_uid", String}};
  const BasicSchema Sums{{"card_sum", Integer}, {"transfer_value_sum", Integer}};
  const BasicSchema Available{{"available_player_cards", IntegerArray}};
  const BasicSchema Saved = Uid + Cards + BasicSchema{{"label", String}, {"is_active", Boolean}};
  const BasicSchema LineupInfo = Saved + Sums + BasicSchema{{"can_delete", Boolean}};
  const BasicSchema ForEditor{
      {"boosts", ArrayOf(CardBoost)}, {"can_autocomplete", Boolean}, {"cd", Countdown}};

  DescriptionFor(Names::List).Response(Error + BasicSchema{{"items", ArrayOf(LineupInfo)}});
  for (const char* name : {Names::Delete, Names::Duplicate, Names::ForceLeaveEdit, Names::SetActive})
    DescriptionFor(name).Request(Uid).Response(Error);
  DescriptionFor(Names::EditOrCreate).Request(Uid).Response(Error + LineupInfo + Available + ForEditor);
  DescriptionFor(Names::Autocomplete)
      .Request(Cards + BasicSchema{{"max_card_sum", Integer}})
      .Response(Error + Cards + Available + BasicSchema{{"card_sum", Integer}});
  DescriptionFor(Names::Save).Request(Saved).Response(Error + Uid + BasicSchema{{"is_new", Boolean}});
  DescriptionFor(Names::Validate).Request(Cards).Response(Error + Sums + BasicSchema{{"valid", Boolean}});
}

namespace Controllers {

using Core::Controllers::Base::MakeAll;
using Core::Models::GetError;
using Core::Models::ShowError;

namespace {

// Keeps the list as the server last sent it. The three changes don't touch it; their answers are
// only checked for an error.
class ManageLineupsController : public Core::Controllers::Base::ApiController,
                                public IManageLineupsController {
  const List<Models::LineupPointer>& Lineups() const override { return lineups; }
  void RequestLineupList() override { Ask(Message::Lineup::List); }
  void SetActiveLineup(const std::string& lineupUid) override {
    Ask(Message::Lineup::SetActive, {{"lineup_uid", lineupUid}});
  }
  void DeleteLineup(const std::string& lineupUid) override {
    Ask(Message::Lineup::Delete, {{"lineup_uid", lineupUid}});
  }
  void DuplicateLineup(const std::string& lineupUid) override {
    Ask(Message::Lineup::Duplicate, {{"lineup_uid", lineupUid}});
  }

  void PostConstruct() override {
    for (const char* change :
         {Message::Lineup::Delete, Message::Lineup::Duplicate, Message::Lineup::SetActive})
      ListenForAnswer(change, &ManageLineupsController::OnChanged);
    ListenForAnswer(Message::Lineup::List, &ManageLineupsController::OnList);
  }
  void OnChanged(const ServerEvent& event) { ShowError(*Notifier, event); }
  void OnList(const ServerEvent& event) {
    // After an error the old list stays, and no signal is sent.
    if (ShowError(*Notifier, event)) return;
    lineups = MakeAll<Models::Lineup>(event.o.Get("items").If<ApiCollection>());
    LineupListSignal.Dispatch();
  }

  Injected<Qel::Notifications::INotifier> Notifier{this};
  List<Models::LineupPointer> lineups;
};

// Holds one line-up at a time. `requestedUid` tells a reply from a line-up that the server sent by
// itself, and the three flags decide whether the editor must open and whether `CleanUp` may drop
// the line-up.
class EditOrCreateLineupController : public Core::Controllers::Base::ApiController,
                                     public IEditOrCreateLineupController {
  std::shared_ptr<Models::EditLineup> EditLineup() const override { return lineup; }
  std::shared_ptr<Core::Models::CardBoostContext> CardBoosts() const override { return boosts; }
  void RequestLineup(const Models::EditOrCreatePayload& payload) override {
    // Nothing is asked or stored here. The signal tells the listeners to read the line-up that
    // this controller already holds.
    if (payload.EditLineup) return LineupsReadySignal.Dispatch();
    ApiObject request;
    if (!payload.LineupUid.empty()) request["lineup_uid"] = payload.LineupUid;
    // For a new line-up this is an empty text, which differs from no value: the former waits for a
    // line-up without a uid, the latter for none.
    requestedUid = payload.LineupUid;
    Ask(Message::Lineup::EditOrCreate, request);
  }
  void RequestValidation() override {
    if (lineup) Ask(Message::Lineup::Validate, CardsOf(*lineup));
  }
  void RequestSave() override {
    if (!lineup) return;
    ApiObject request = CardsOf(*lineup);
    request["label"] = lineup->label();
    request["is_active"] = lineup->is_active();
    // A line-up that was never saved has no uid, so the field is left out.
    if (lineup->HasUid()) request["lineup_uid"] = lineup->lineup_uid();
    Ask(Message::Lineup::Save, request);
  }
  void RequestAutocomplete(int maxSum) override {
    if (!lineup) return;
    // Room means that the slots as a whole aren't full yet. Otherwise there is nothing to fill,
    // and the player is asked whether to start over.
    const bool hasRoom = lineup->NumberOfCardsInFieldSlots() <= AppConfig::Lineup::NumberOfFieldCards &&
                         lineup->NumberOfCardsInSlots() != AppConfig::Lineup::NumberOfCards;
    if (hasRoom) return SendAutocomplete(maxSum, false);
    Notifier->ShowQuestion(Babel->Get("edit_lineup.autocomplete.confirm_new_creation"), {}, {},
                           {lifetime, [this, maxSum] { SendAutocomplete(maxSum, true); }});
  }
  void BeginVisit() override { isVisited = true; }
  void EndVisit() override {
    isVisited = cameUnasked = false;
    // `OnLineup` takes this back. If a cup line-up arrives between `EndVisit` and `CleanUp`, the
    // flag is false again and the new line-up survives.
    isLeftBehind = true;
    // A match that started over the editor has registered its own boosts, which must stay.
    if (CardBoostContextProvider->CurrentContext() == boosts) CardBoostContextProvider->Clear();
  }
  bool NeedsEditor() const override { return cameUnasked && !isVisited; }
  void CleanUp() override {
    if (!isLeftBehind) return;
    // The listeners go first, because they are registered on a signal of the line-up that is
    // dropped next.
    validation.Clear();
    lineup = nullptr;
  }

  void PostConstruct() override {
    ListenForAnswer(Message::Lineup::EditOrCreate, &EditOrCreateLineupController::OnLineup);
    ListenForAnswer(Message::Lineup::Validate, &EditOrCreateLineupController::OnValidate);
    ListenForAnswer(Message::Lineup::Save, &EditOrCreateLineupController::OnSave);
    ListenForAnswer(Message::Lineup::Autocomplete, &EditOrCreateLineupController::OnAutocomplete);
    ListenForAnswer(Message::Lineup::ForceLeaveEdit, &EditOrCreateLineupController::OnForceLeave);
    CardBoostContextProvider->Register(boosts);
  }
  void SendAutocomplete(int maxSum, bool afresh) {
    // Checked again, since the line-up may have gone while the question was open.
    if (!lineup) return;
    ApiObject request = CardsOf(*lineup);
    // Only the slots are emptied. The chosen add-ons are still sent, and the model keeps its cards
    // until the answer comes.
    if (afresh) request["slots"] = Models::EditLineup::EmptySlots();
    // `NoLimit` is -1 and leaves the field out, whereas 0 is sent as a real limit.
    if (maxSum >= 0) request["max_card_sum"] = maxSum;
    Ask(Message::Lineup::Autocomplete, request);
  }
  // Takes both replies and line-ups that come unasked. The flags and the model are complete before
  // the ready signal goes out, because its listeners read them at once.
  void OnLineup(const ServerEvent& event) {
    if (ShowError(*Notifier, event, {lifetime, LineupRefusedSignal})) return;
    // Without an open request `requestedUid` has no value and equals no text, so the line-up
    // counts as unasked. After a request for "a", an answer with "a" is the reply and one with "b"
    // isn't.
    const bool isReply = requestedUid == event.o.Get("lineup_uid").TextOr("");
    if (isReply) requestedUid.reset();
    // A line-up for a cup has arrived since the request. It goes first, because its time runs.
    if (isReply && lineup && lineup->HasCountdown()) return;

    // Detaches from the old line-up before it is replaced, so that its signal can't ask for
    // validation of the new one.
    validation.Clear();
    lineup = Make<Models::EditLineup>(event.o);
    cameUnasked = !isReply;
    isLeftBehind = false;
    // An empty line-up is marked as not valid at once, without asking the server.
    if (lineup->NumberOfCardsInSlots() == 0) lineup->SetValid(false);
    validation.Register(lineup->NeedsValidation, [this] { RequestValidation(); }).AddAll();
    Core::Services::CardBoostContextFeeder::Feed(
        *boosts, MakeAll<Core::Models::CardBoost>(event.o.Get("boosts").If<ApiCollection>()),
        UserController->Me()->uid());
    LineupsReadySignal.Dispatch();
  }
  // The answer's "error" says why the line-up isn't valid, so it isn't shown as an error.
  void OnValidate(const ServerEvent& event) {
    // The line-up may have been dropped while the answer was on its way.
    if (lineup) lineup->UpdateFromValidate(event.o);
  }
  void OnSave(const ServerEvent& event) {
    // The editor shows this error itself, so it goes out as a signal and not to the notifier. The
    // line-up stays as it is.
    if (const auto error = GetError(event)) return ErrorSignal.Dispatch(error);
    LineupSavedSignal.Dispatch(Make<Models::Save>(event.o));
  }
  void OnAutocomplete(const ServerEvent& event) {
    if (!lineup || ShowError(*Notifier, event)) return;
    lineup->UpdateFromAutoComplete(event.o);
    // The answer brings the cards and their sum, but neither the transfer value nor whether the
    // line-up is valid. Validation supplies both.
    RequestValidation();
  }
  void OnForceLeave(const ServerEvent& event) {
    if (const auto error = GetError(event)) return ErrorSignal.Dispatch(error);
    ForceLeaveSignal.Dispatch();
  }

  Injected<Core::Services::ICardBoostContextProvider> CardBoostContextProvider{this};
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  // Starts as an empty line-up, not as null. It becomes null only through `CleanUp`.
  std::shared_ptr<Models::EditLineup> lineup = Make<Models::EditLineup>();
  // The pointer never changes. `OnLineup` feeds the same object, and `EndVisit` compares with it
  // to recognise its own context.
  const std::shared_ptr<Core::Models::CardBoostContext> boosts =
      std::make_shared<Core::Models::CardBoostContext>();
  Listeners validation;
  // Of the line-up that was asked for last, until it has come. That may be late, when it counts as refused already.
  std::optional<std::string> requestedUid;
  bool isVisited = false, cameUnasked = false, isLeftBehind = false;
};

}  // namespace

// Both must be singletons, since views, observer and tracking share their models and signals.
void Bind(Injector& injector) {
  injector.Bind<IManageLineupsController>().To<ManageLineupsController>().AsSingleton();
  injector.Bind<IEditOrCreateLineupController>().To<EditOrCreateLineupController>().AsSingleton();
}

}  // namespace Controllers
}  // namespace Lineups
