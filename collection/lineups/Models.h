#pragma once

#include <array>

#include "core/config/AppConfig.h"
#include "core/models/Countdown.h"

// Line-ups as the server describes them. It alone decides what may stand where, and what is valid.
namespace Lineups::Models {

using Qel::Models::EventModel;
using Qel::Models::Model;

inline constexpr int NoCard = -1;
using Slots = std::vector<int>;  // card ids by slot number

struct AddonCardType {
  static constexpr std::string_view Logo = "logo", Mascot = "mascot", Trainer = "trainer",
                                    Stadium = "stadium", Teamlogo = "teamlogo", TeamLineup = "team_lineup",
                                    TeamMoment = "team_moment", TeamSkin = "team_skin";
  static constexpr std::array All{Logo, Mascot, Trainer, Stadium, Teamlogo, TeamLineup, TeamMoment, TeamSkin};
};

class AddonCard : public Model {
 public:
  int card_id() const { return Val("card_id", NoCard); }
  void SetCardId(int value) { Set("card_id", value); }
  std::string type() const { return Val("type", ""); }
  const std::vector<int>& possible_card_ids() const { return Get<std::vector<int>>("possible_card_ids"); }

  bool HasCard() const { return card_id() != NoCard; }
  bool HasPossibleCardIds() const { return !possible_card_ids().empty(); }
  bool IsType(std::string_view wanted) const { return type() == wanted; }
};

class AddonCards {
 public:
  List<std::shared_ptr<AddonCard>> Addons;

  void Refill(const ApiObject& lineup);  // with its "addon_cards", which may be absent
  std::shared_ptr<AddonCard> GetAddonForType(std::string_view type) const;  // the first, or none
  bool HasAddonForType(std::string_view type) const { return GetAddonForType(type) != nullptr; }
};

// What a line-up of the list and the one in the editor both have.
template <class Base>
class TeamSheet : public Base {
 public:
  AddonCards addon_cards;

  std::string lineup_uid() const { return this->Val("lineup_uid", ""); }
  std::string label() const { return this->Val("label", ""); }
  int card_sum() const { return this->Val("card_sum", 0); }
  int transfer_value_sum() const { return this->Val("transfer_value_sum", 0); }  // tenths
  bool is_active() const { return this->Val("is_active", false); }
  bool can_delete() const { return this->Val("can_delete", false); }

  void Update(ApiObject data) override {
    addon_cards.Refill(data);
    Base::Update(std::move(data));
  }
};

class Lineup : public TeamSheet<Model> {
 public:
  const Slots& slots() const { return Get<Slots>("slots"); }
};
using LineupPointer = std::shared_ptr<Lineup>;

class EditLineup : public TeamSheet<EventModel> {
 public:
  static const Slots& EmptySlots();

  Signal<> NeedsValidation;
  std::shared_ptr<Core::Models::Countdown> countdown;  // or none

  const Slots& slots() const { return (*this)["slots"].IsNull() ? EmptySlots() : Get<Slots>("slots"); }
  bool can_autocomplete() const { return Val("can_autocomplete", false); }
  const std::vector<int>& available_player_cards() const {
    return Get<std::vector<int>>("available_player_cards");
  }
  bool valid() const { return Val("valid", true); }
  // The last reason that was given. It stays when the line-up is valid again.
  std::string error() const { return Val("error", ""); }

  bool HasUid() const { return !lineup_uid().empty(); }
  bool HasCountdown() const { return countdown != nullptr; }
  int NumberOfCardsInSlots() const;
  int NumberOfCardsInFieldSlots() const;

  void SetLabel(std::string value) { Set("label", std::move(value)); }
  void SetValid(bool value) { Set("valid", value); }
  void SetSlots(Slots value);
  void SetAddonCard(std::string_view type, int cardId);  // only a type that is offered

  void Update(ApiObject data) override;
  void UpdateFromAutoComplete(const ApiObject& reply);
  void UpdateFromValidate(const ApiObject& reply);

 private:
  void Take(const ApiObject& reply, std::initializer_list<const char*> keys);
};

class Save : public Model {
 public:
  std::string lineup_uid() const { return Val("lineup_uid", ""); }
  bool is_new() const { return Val("is_new", false); }
};

// The data of the screen "EditOrCreateLineup".
struct EditOrCreatePayload {
  std::string LineupUid;                           // empty: a new one
  std::shared_ptr<Models::EditLineup> EditLineup;  // when the controller has it already
  bool IsCupLineup = false;
};

}  // namespace Lineups::Models
