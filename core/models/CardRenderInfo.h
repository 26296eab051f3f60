#pragma once

#include <optional>

#include "core/models/Card.h"

class Texture;

namespace Core::Models {

// What the card renderer needs of a card, or of none, at the moment when a picture is asked for.
class CardRenderInfo {
 public:
  // Cards of a later edition add this to the number of their design.
  static constexpr int UpdateEditionAddedValue = 1000;

  explicit CardRenderInfo(const std::shared_ptr<const Card>& card);

  const std::shared_ptr<const Card> Source;
  const int ComposedSetup;
  const std::shared_ptr<const Models::AdditionalInfo> AdditionalInfo;
  std::string Label;  // the catalogue's, until the renderer has asked for it in the player's language
  const int SortID;
  const std::string CardNumber;
  const CardValues Values;
  const std::vector<std::string> Positions;
  const std::optional<GoalMatrix> StrikeMatrix;
  const std::optional<GoalMatrix> SaveMatrix;
  const std::string TeamUid;
  const std::string SubType;
  std::shared_ptr<::Texture> Texture;  // the rendered picture, once the renderer has made it

  bool HasCardNumber() const { return !CardNumber.empty(); }
  bool HasTeamUid() const { return !TeamUid.empty(); }
};

}  // namespace Core::Models
