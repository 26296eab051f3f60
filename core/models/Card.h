/*
 * Presents one catalogue entry as typed questions over the attributes of the base model. Update
 * stores the raw data and then copies the card values and the sort number into plain members, so
 * these two are right only after Update, while the other getters look their attribute up at each
 * call. The type tests compare texts with the constants of CardType, and parts that may be absent
 * answer with a default, an empty text or null.
 */
#pragma once

#include <vector>

#include "core/models/AdditionalInfo.h"
#include "core/models/CardCombo.h"
#include "core/models/CardImage.h"
#include "core/models/CardType.h"
#include "core/models/CardValues.h"
#include "core/models/GoalMatrix.h"
#include "core/models/PositionType.h"
#include "core/models/SlotBonusMatrix.h"
#include "framework/models/Collection.h"
#include "framework/models/IIdentificable.h"
#include "framework/models/Model.h"

namespace Core::Models {

// A card of the catalogue. It never changes once the catalogue is read, and is shared by all who show it. A
// text that the catalogue doesn't give is empty.
class Card : public Qel::Models::Model, public Qel::Models::IIdentificable {
 public:
  int id() const { return Val("id", -1); }
  // An entry without a uid is known by its number: id 12 gives "12".
  std::string uid() const override { return Val("uid", std::to_string(id())); }
  int sort_id() const { return sortId; }
  std::string number() const { return Val("number", ""); }
  int composed_setup() const { return Val("composed_setup", -1); }
  // 125 stands for 12.5. A value of 0 is a real one for HasTransferValue; -1 means that there is
  // none.
  int transfer_value() const { return Val("transfer_value", -1); }  // in tenths
  std::string label() const { return Val("label", ""); }
  // Hands out a reference, as the getters below do, so copy the text if it has to outlive the
  // card.
  const std::string& type() const { return Get<std::string>("type"); }          // a `CardType`
  const std::string& sub_type() const { return Get<std::string>("sub_type"); }  // a `CardType::SubType`
  const std::string& team_uid() const { return Get<std::string>("team_uid"); }
  const std::string& edition() const { return Get<std::string>("edition"); }
  const std::string& collection() const { return Get<std::string>("collection"); }
  const std::string& category() const { return Get<std::string>("category"); }  // a `CardCategory`
  std::string babel_key() const { return Val("babel_key", ""); }
  int evolution_card_id() const { return Val("evolution_card_id", -1); }
  int eval_sfx_strength() const { return Val("eval_sfx_strength", 0); }
  bool rotated() const { return Val("rotated", false); }
  const std::vector<std::string>& pos() const { return Get<std::vector<std::string>>("pos"); }
  const CardValues& card_values() const { return cardValues; }
  const std::vector<CardCombo>& combos() const { return Get<std::vector<CardCombo>>("combos"); }
  std::shared_ptr<CardImage> front() const { return Val<std::shared_ptr<CardImage>>("front", nullptr); }
  std::shared_ptr<CardImage> back() const { return Val<std::shared_ptr<CardImage>>("back", nullptr); }
  const GoalMatrix* strike_matrix() const { return (*this)["strike_matrix"].If<GoalMatrix>(); }  // or none
  const GoalMatrix* save_matrix() const { return (*this)["save_matrix"].If<GoalMatrix>(); }      // or none
  const SlotBonusMatrix& slot_bonus() const { return Get<SlotBonusMatrix>("slot_bonus"); }
  const CardRealData& reality() const { return Get<CardRealData>("reality"); }
  // A missing attribute gives the shared empty object, so callers need no null check here, unlike
  // with front and back.
  std::shared_ptr<AdditionalInfo> additional_info() const {
    return Val("additional_info", AdditionalInfo::Empty());
  }

  bool HasNumber() const { return !number().empty(); }
  bool HasTransferValue() const { return transfer_value() >= 0; }
  bool has_sub_type() const { return !sub_type().empty(); }
  // Asks whether the attribute exists, not whether its text is filled, which is what has_sub_type
  // asks.
  bool HasTeam() const { return ContainsKey("team_uid"); }
  bool HasBabelKey() const { return ContainsKey("babel_key"); }
  bool HasEvolutionCard() const { return evolution_card_id() >= 0; }
  bool HasCombo() const { return !combos().empty(); }
  bool HasPosition(std::string_view letter) const { return PositionType::Includes(pos(), letter); }

  // An empty type matches no card, not even one whose own type is empty. IsSubType below treats
  // the empty text the other way.
  bool IsType(std::string_view type) const { return !type.empty() && this->type() == type; }
  bool IsPlayer() const { return IsType(CardType::Player); }
  bool IsTrainer() const { return IsType(CardType::Trainer); }
  bool IsStadium() const { return IsType(CardType::Stadium); }
  bool IsModification() const { return IsType(CardType::Modification); }
  bool IsTeamlogo() const { return IsType(CardType::Teamlogo); }
  bool IsPenalty() const { return IsType(CardType::Penalty); }
  bool IsTraining() const { return IsType(CardType::Training); }
  bool IsActionCard() const { return IsType(CardType::Action); }
  // The empty text finds the cards that have none.
  bool IsSubType(std::string_view subType) const { return sub_type() == subType; }
  bool IsEdition(std::string_view edition) const { return this->edition() == edition; }
  bool IsCollection(std::string_view collection) const { return this->collection() == collection; }
  bool IsCategory(std::string_view category) const { return this->category() == category; }

  // The base goes first because both copies are read back from the attributes that it stores.
  // Without a sort_id the card sorts by its id: id 42 gives 42, but with a sort_id of 7 it gives
  // 7. A new member that mirrors an attribute has to be refreshed here too, or it goes stale.
  void Update(ApiObject data) override {
    Model::Update(std::move(data));
    cardValues = Get<CardValues>("card_values");
    sortId = Val("sort_id", id());
  }

 private:
  // Beside the attributes, because sorting the catalogue reads them a million times.
  CardValues cardValues;
  // Stays -1 until the first Update, just as id() gives -1 without an id.
  int sortId = -1;
};

}  // namespace Core::Models
