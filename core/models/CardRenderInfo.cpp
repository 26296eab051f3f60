/*
 * Takes a snapshot of a card for the renderer, with neutral values when the card is null.
 */
#include "core/models/CardRenderInfo.h"

namespace Core::Models {

namespace {

std::optional<GoalMatrix> Copy(const GoalMatrix* matrix) {
  return matrix ? std::optional(*matrix) : std::nullopt;
}

}  // namespace

// The remainder takes off what a later edition adds: 1005 and 5 both give design 5, and -1 stays
// -1. Const members can be set only in this list, hence the null check on each line.
CardRenderInfo::CardRenderInfo(const std::shared_ptr<const Card>& card)
    : Source(card),
      ComposedSetup(card ? card->composed_setup() % UpdateEditionAddedValue : -1),
      AdditionalInfo(card ? card->additional_info() : nullptr),
      Label(card ? card->label() : ""),
      SortID(card ? card->sort_id() : 0),
      CardNumber(card ? card->number() : ""),
      Values(card ? card->card_values() : CardValues()),
      Positions(card ? card->pos() : std::vector<std::string>()),
      StrikeMatrix(Copy(card ? card->strike_matrix() : nullptr)),
      SaveMatrix(Copy(card ? card->save_matrix() : nullptr)),
      TeamUid(card ? card->team_uid() : ""),
      SubType(card ? card->sub_type() : "") {}

}  // namespace Core::Models
