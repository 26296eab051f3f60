#pragma once

#include <optional>

#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "framework/ui/tooltip/Ani.h"
#include "framework/ui/tooltip/TooltipArea.h"

// A bubble at the pointer, for programs with a mouse. The game shows its tooltips as notifications instead.
namespace Qel::UI::Tooltip {

struct TooltipMapping : Mediation::ViewMapping {
  Field<Transform> FullSize{this, "FullSize"};  // where the pointer moves
  Field<Transform> Tooltip{this, "Tooltip"};    // stands at the pointer
  Field<Transform> Content{this, "Content"};    // the bubble in it
  Field<Label> Title{this, "Title"};
  Field<Label> Description{this, "Description"};
  Field<Object> ArrowLeft{this, "ArrowLeft"};
  Field<Object> ArrowRight{this, "ArrowRight"};
  // Elements whose heights, and for the last one the width, are measures.
  Field<Transform> UpperArrowOffset{this, "UpperArrowOffset"};
  Field<Transform> LowerArrowOffset{this, "LowerArrowOffset"};
  Field<Transform> SwitchThreshold{this, "SwitchThreshold"};
};

class TooltipView : public Qel::Mediation::Mapped<TooltipMapping> {
 public:
  void ShowForObject(const TooltipInfo& content);
  void Hide() { ani->Hide(); }

  void PostConstruct() override;
  void Update() override;

 private:
  Vector2 BubblePlace();

  std::optional<Ani> ani;
  std::optional<Follower> follower;
  float lastPointerX = -1;  // that decided on which side the bubble stands
};

class ITooltipFactory {
 public:
  virtual ~ITooltipFactory() = default;
  virtual TooltipView& CreateTooltip() = 0;
};

class EngineTooltipFactory : public ITooltipFactory {
 public:
  TooltipView& CreateTooltip() override;
};

class StandaloneTooltipPresenter : public ITooltipPresenter, public Injectable {
 public:
  void Show(const TooltipInfo& content) override;
  void Hide() override {
    if (view) view->Hide();
  }

 private:
  Injected<ITooltipFactory> Factory{this};
  Ref<TooltipView> view;
};

}  // namespace Qel::UI::Tooltip
