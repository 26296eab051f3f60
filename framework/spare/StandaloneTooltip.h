#pragma once

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "framework/ui/EngineFactory.h"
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
  void ShowForObject(const TooltipInfo& content) {
    ui->Title->SetText(content.Title);
    ui->Description->SetText(content.Description);
    GetObject().SetActive(true);
    ani->Show();
    Update();
  }
  void Hide() { ani->Hide(); }

  void PostConstruct() override {
    ani.emplace(ui->Tooltip->GetObject(), [this] {
      GetObject().SetActive(false);
      lastPointerX = -1;
    });
    follower.emplace(*ui->FullSize, *ui->Tooltip);
    ui->Title->SetText("");
    ui->Description->SetText("");
  }
  void Update() override {
    if (ani->Showing) {
      follower->Tick();
      const Vector2 place = BubblePlace();
      ui->Content->SetLocalPosition({place.x, place.y, 0});
    }
    ani->Tick();
  }

 private:
  // Beside the pointer, and never out of the screen. Small movements keep the side.
  Vector2 BubblePlace() {
    const Vector2 pointer = ui->Tooltip->AnchoredPosition();
    const float width = ui->Tooltip->Width();
    if (lastPointerX == -1 || std::abs(pointer.x - lastPointerX) >= ui->SwitchThreshold->Width())
      lastPointerX = pointer.x;
    const bool isLeft = lastPointerX > width;
    ui->ArrowRight->SetActive(isLeft);
    ui->ArrowLeft->SetActive(!isLeft);

    const float upper = ui->UpperArrowOffset->Height();
    const float height = ui->Content->Height();
    const float room = upper + pointer.y - height;
    const float y = room >= 0 ? upper : std::min(upper - room, height - ui->LowerArrowOffset->Height());
    return {isLeft ? -width / 2 : width / 2, y};
  }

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
  TooltipView& CreateTooltip() override {
    return EngineFactory::Create<TooltipView>("Qel/Tooltip/StandaloneTooltip");
  }
};

class StandaloneTooltipPresenter : public ITooltipPresenter, public Injectable {
 public:
  void Show(const TooltipInfo& content) override {
    if (!view) view = &Factory->CreateTooltip();
    view->ShowForObject(content);
  }
  void Hide() override {
    if (view) view->Hide();
  }

 private:
  Injected<ITooltipFactory> Factory{this};
  Ref<TooltipView> view;
};

}  // namespace Qel::UI::Tooltip
