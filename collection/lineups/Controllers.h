#pragma once

#include "collection/lineups/Models.h"
#include "core/controllers/IUserController.h"
#include "core/controllers/base/ApiController.h"
#include "core/models/Error.h"
#include "core/services/CardBoostContextProvider.h"
#include "framework/i18n/IBabel.h"

namespace Lineups {

namespace Schemas {
struct LineupSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  LineupSchemas();
};
}  // namespace Schemas

// Every request blocks input until it is answered. A refusal changes no model.
namespace Controllers {

class IManageLineupsController {
 public:
  virtual ~IManageLineupsController() = default;
  Signal<> LineupListSignal;

  virtual const List<Models::LineupPointer>& Lineups() const = 0;
  virtual void RequestLineupList() = 0;
  // After these the server sends the list by itself.
  virtual void SetActiveLineup(const std::string& lineupUid) = 0;
  virtual void DeleteLineup(const std::string& lineupUid) = 0;
  virtual void DuplicateLineup(const std::string& lineupUid) = 0;
};

class IEditOrCreateLineupController {
 public:
  static constexpr int NoLimit = -1;

  virtual ~IEditOrCreateLineupController() = default;
  Signal<std::shared_ptr<Models::Save>> LineupSavedSignal;
  Signal<> ForceLeaveSignal, LineupsReadySignal;
  Signal<std::shared_ptr<Core::Models::Error>> ErrorSignal;  // for the editor to show
  Signal<> LineupRefusedSignal;                              // the player has read why he gets none

  virtual std::shared_ptr<Models::EditLineup> EditLineup() const = 0;  // or none
  virtual std::shared_ptr<Core::Models::CardBoostContext> CardBoosts() const = 0;
  virtual void RequestLineup(const Models::EditOrCreatePayload& payload) = 0;
  // Without a line-up these do nothing.
  virtual void RequestValidation() = 0;
  virtual void RequestSave() = 0;
  virtual void RequestAutocomplete(int maxSum) = 0;

  // A visit of the editor lasts from the request to open it until the request to leave. The switcher can't tell,
  // because the editor stays its current screen until the next one is prepared.
  virtual void BeginVisit() = 0;
  virtual void EndVisit() = 0;
  virtual bool NeedsEditor() const = 0;  // the line-up came unasked, and outside a visit
  virtual void CleanUp() = 0;            // drops the line-up, unless it has come since `EndVisit`
};

class ManageLineupsController : public Core::Controllers::Base::ApiController,
                                public IManageLineupsController {
  const List<Models::LineupPointer>& Lineups() const override { return lineups; }
  void RequestLineupList() override;
  void SetActiveLineup(const std::string& lineupUid) override;
  void DeleteLineup(const std::string& lineupUid) override;
  void DuplicateLineup(const std::string& lineupUid) override;

  void PostConstruct() override;
  void OnChanged(const Qel::Remote::ServerEvent& event);
  void OnList(const Qel::Remote::ServerEvent& event);

  Injected<Qel::Notifications::INotifier> Notifier{this};
  List<Models::LineupPointer> lineups;
};

class EditOrCreateLineupController : public Core::Controllers::Base::ApiController,
                                     public IEditOrCreateLineupController {
  std::shared_ptr<Models::EditLineup> EditLineup() const override { return lineup; }
  std::shared_ptr<Core::Models::CardBoostContext> CardBoosts() const override { return boosts; }
  void RequestLineup(const Models::EditOrCreatePayload& payload) override;
  void RequestValidation() override;
  void RequestSave() override;
  void RequestAutocomplete(int maxSum) override;
  void BeginVisit() override { isVisited = true; }
  void EndVisit() override;
  bool NeedsEditor() const override { return cameUnasked && !isVisited; }
  void CleanUp() override;

  void PostConstruct() override;
  void SendAutocomplete(int maxSum, bool afresh);
  void OnLineup(const Qel::Remote::ServerEvent& event);
  void OnValidate(const Qel::Remote::ServerEvent& event);
  void OnSave(const Qel::Remote::ServerEvent& event);
  void OnAutocomplete(const Qel::Remote::ServerEvent& event);
  void OnForceLeave(const Qel::Remote::ServerEvent& event);

  Injected<Core::Services::ICardBoostContextProvider> CardBoostContextProvider{this};
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  std::shared_ptr<Models::EditLineup> lineup = Make<Models::EditLineup>();
  const std::shared_ptr<Core::Models::CardBoostContext> boosts =
      std::make_shared<Core::Models::CardBoostContext>();
  Listeners validation;
  int openRequests = 0;  // for a line-up
  bool isVisited = false, cameUnasked = false, isLeftBehind = false;
};

}  // namespace Controllers
}  // namespace Lineups
