/*
 * Hands the text of a tapped element to a presenter, which is to show it.
 */
#pragma once

#include <memory>
#include <string>

#include "engine/mediation/View.h"
#include "engine/ui/PointerEvent.h"

namespace Qel::UI::Tooltip {

struct TooltipInfo {
  std::string Title;
  std::string Description;
  bool HasDescription() const { return !Description.empty(); }
};

class ITooltipPresenter {
 public:
  virtual ~ITooltipPresenter() = default;
  virtual void Show(const TooltipInfo& content) = 0;
  // `TooltipArea` doesn't call this, so hiding is up to others.
  virtual void Hide() = 0;
};

// Shows an explanation of its element when the player taps it.
class TooltipArea : public Mediation::View, public IPointerClick, public IPointerEnter, public IPointerExit {
 public:
  Injected<ITooltipPresenter> Presenter{this};
  // Null means that there is nothing to explain, and a tap does nothing. The object is shared, so
  // later changes to it count at the next tap.
  std::shared_ptr<TooltipInfo> Content;

  void Fill(std::shared_ptr<TooltipInfo> content) { Content = std::move(content); }
  void Fill(std::string title, std::string description) {
    Fill(std::make_shared<TooltipInfo>(TooltipInfo{std::move(title), std::move(description)}));
  }
  void Clear() { Content = nullptr; }

  void OnPointerClick(const PointerEvent&) override {
    if (Content) Presenter->Show(*Content);
  }
  // Hovering has no effect; showing is left to the click.
  void OnPointerEnter(const PointerEvent&) override {}
  void OnPointerExit(const PointerEvent&) override {}
};

}  // namespace Qel::UI::Tooltip
