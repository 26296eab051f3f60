#pragma once

#include "collection/binder/BinderSignals.h"
#include "collection/binder/Localizer.h"
#include "core/views/popups/PopupMotion.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "framework/ui/UIHelper.h"

// What the parts of the album's screen have in common.
namespace VirtualBinder::Views {

using Qel::Mediation::ViewMapping;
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
  // Makes sure that there are at least that many entries.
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

// A dialog over the album. It takes no clicks while it pops in or out.
template <class Mapping>
class PopupView : public BinderView<Mapping> {
 protected:
  void InitPopup() {
    motion.Init(*this->ui->Dialog, *this->ui->Backdrop);
    SetInteractable(false);
    this->GetObject().SetActive(false);
  }
  void PopIn() {
    motion.Show([this] { SetInteractable(true); });
  }
  void PopOut(std::function<void()> gone = {}) {
    SetInteractable(false);
    motion.Hide(std::move(gone));
  }

 private:
  void SetInteractable(bool value) {
    this->ui->Dialog->SetInteractable(value);
    this->ui->Backdrop->SetInteractable(value);
  }
  Core::Views::Popups::PopupMotion motion{*this, Transition::Appearing};
};

}  // namespace VirtualBinder::Views
