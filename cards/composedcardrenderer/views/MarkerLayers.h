#pragma once

#include <utility>
#include <vector>

#include "cards/composedcardrenderer/views/LayerView.h"
#include "engine/templates/Values.h"

// Marks that a card has or hasn't.
namespace ComposedCardRenderer::Views {

enum class InfoBoolTypes { Captain };
constexpr auto NamesOf(InfoBoolTypes) {
  return NamedValues<InfoBoolTypes>({{"Captain", InfoBoolTypes::Captain}});
}

struct ActivatorMapping : Qel::Mediation::ViewMapping {
  Field<InfoBoolTypes> InfoType{this, "InfoType", InfoBoolTypes::Captain};
  Field<Object> Go{this, "Go"};
};

class ActivatorView : public LayerView<ActivatorMapping> {
 public:
  void Render(const CardRenderInfo& info) {
    ui->Go->SetActive(ui->InfoType == InfoBoolTypes::Captain && info.AdditionalInfo &&
                      info.AdditionalInfo->captain());
  }
};

// Its children are named after the positions that they stand for: "D", or "M_F" for a card with both.
struct PositionMapping : Qel::Mediation::ViewMapping {};

class PositionView : public LayerView<PositionMapping> {
 public:
  void PostConstruct() override;
  void Render(const CardRenderInfo& info);

 private:
  std::vector<std::pair<std::vector<std::string>, Ref<Object>>> markers;
};

}  // namespace ComposedCardRenderer::Views
