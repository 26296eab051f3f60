#pragma once

#include "collection/lineups/Models.h"
#include "core/models/Error.h"
#include "core/services/CardBoostContextProvider.h"
#include "framework/remote/smartfox/schema/base/SchemaProviderAdapter.h"

class Injector;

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
  Signal<> LineupRefusedSignal;                              // the player has read why he gets no line-up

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

void Bind(Injector& injector);

}  // namespace Controllers
}  // namespace Lineups
