#pragma once

#include "collection/binder/BinderSignals.h"
#include "collection/binder/Localizer.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"

// What the parts of the album's screen have in common.
namespace VirtualBinder::Views {

using Qel::Mediation::ViewMapping;
using Qel::UI::UIHelper;
using Signals::BinderSignals;

template <class Mapping>
class BinderView : public Qel::Mediation::Mapped<Mapping> {
 protected:
  Injected<BinderSignals> Signals{this};
  Injected<Localizers::IVirtualBinderLocalizer> Localizer{this};
};

// Views for a row of entries: first those that stand in the template, then copies, which are kept.
template <class EntryView>
class Entries {
 public:
  template <class Mapping>
  void Init(const Fields<Mapping>& initial, Object& copiesHolder, std::shared_ptr<Template> copied) {
    holder = &copiesHolder;
    prefab = std::move(copied);
    for (const auto& entry : initial) views.emplace_back(entry->template AddView<EntryView>());
  }
  // At least that many.
  const std::vector<Ref<EntryView>>& Provide(int count, bool putsNewOnesFirst = false) {
    while (std::ssize(views) < count) {
      Object& copy = Template::Copy(prefab, &*holder);
      if (putsNewOnesFirst) copy.SetSiblingIndex(0);
      views.emplace_back(copy.Add<EntryView>());
    }
    return views;
  }

 private:
  Ref<Object> holder;
  std::shared_ptr<Template> prefab;
  std::vector<Ref<EntryView>> views;
};

struct PopupMapping : ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"}, Backdrop{this, "Backdrop"};
  Field<Button> BackdropButton{this, "BackdropButton"};
};

// A dialog that pops in over a backdrop. Neither takes clicks during the animation.
class Popup {
 public:
  Signal<> Closed;

  explicit Popup(const PopupMapping& ui) : dialog(*ui.Dialog), backdrop(*ui.Backdrop) {
    SetInteractable(false);
    dialog.CompleteSignal.AddListener(
        lifetime, [this](bool isIn) { isIn ? SetInteractable(true) : Closed.Dispatch(); });
  }
  void Show() {
    dialog.In(Seconds);
    backdrop.In(Seconds);
  }
  void Hide() {
    SetInteractable(false);
    dialog.Out(Seconds);
    backdrop.Out(Seconds);
  }

 private:
  static constexpr float Seconds = 0.3f;
  void SetInteractable(bool value) {
    dialog.Group->SetInteractable(value);
    backdrop.Group->SetInteractable(value);
  }

  Qel::UI::Animation::Pop dialog;
  Qel::UI::Animation::Fade backdrop;
  Lifetime lifetime;
};

}  // namespace VirtualBinder::Views
