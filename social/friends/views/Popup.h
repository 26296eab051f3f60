#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "core/views/paging/PageButtonsView.h"
#include "core/views/popups/PopupMotion.h"
#include "engine/mediation/Mapped.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/KeyboardFocus.h"
#include "social/friends/Controllers.h"

namespace Friends::Views {

struct PopupMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Popup{this, "Popup"}, Backdrop{this, "Backdrop"};
  Field<Button> BackdropButton{this, "BackdropButton"}, CloseButton{this, "CloseButton"};
  Field<Core::Views::Paging::PageButtonsMapping> PaginationArea{this, "PaginationArea"};
  Field<Object> EmptyResultInfo{this, "EmptyResultInfo"};
  Field<Object> EmptyRows{this, "EmptyRows"};  // behind the players' rows
};

// Protects whoever takes over a row from a click that was meant for his predecessor.
inline void ShowInRow(Object& row, UserPtr& shown, const UserPtr& user) {
  if (shown && user && shown->uid() != user->uid()) Graphic::Renew(row);
  shown = user;
}

// A panel that slides in with one page of players. The page is as long as the template has rows.
class PopupView : public Qel::Mediation::Mapped<PopupMapping> {
 public:
  void PostConstruct() override;
  virtual void Show() { motion.Show(); }
  void Hide() { motion.Dismiss(); }

  void TurnPagesOf(Controllers::IPagingController& controller);

 protected:
  template <class RowView, class Slots>
  static std::vector<Ref<RowView>> AddRows(const Slots& slots) {
    std::vector<Ref<RowView>> rows;
    for (const auto& slot : slots) {
      rows.emplace_back(slot->template AddView<RowView>());
      rows.back()->Render(nullptr);
    }
    return rows;
  }
  template <class RowView, class Items>
  void RenderPage(const std::vector<Ref<RowView>>& rows, const Items& items, const Models::Page& page) {
    for (std::size_t row = 0; row < rows.size(); ++row)
      rows[row]->Render(row < items.size() ? items[row] : nullptr);
    pages->Render(page.current(), page.prev(), page.next());
    ui->EmptyResultInfo->SetActive(items.empty());
    ui->EmptyRows->SetActive(!items.empty());
  }

  // The same for a list that changes while it is open. Whoever is on the page keeps his row, so that no press hits
  // somebody who has just moved there. Others take the free rows, and the focus leaves such a row.
  template <class RowView, class Item>
  void RenewPage(const std::vector<Ref<RowView>>& rows, const List<std::shared_ptr<Item>>& items,
                 const Models::Page& page) {
    std::vector<std::shared_ptr<Item>> placed(rows.size()), others;
    for (const auto& item : items) {
      const auto own = std::ranges::find_if(rows, [&](const auto& row) { return row->Shows(*item); });
      own == rows.end() ? others.push_back(item) : void(placed[own - rows.begin()] = item);
    }
    KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
    for (auto place = placed.begin(); const auto& other : others) {
      place = std::find(place, placed.end(), nullptr);
      if (place == placed.end()) break;
      *place = other;
      const Object& row = rows[place - placed.begin()]->GetObject();
      if (const Object* selected = focus.Selected(); selected && selected->IsBelow(row)) {
        focus.Select(nullptr);  // at once, or Return would press again what was clicked
        focus.Lead(ui->CloseButton->GetObject());
      }
    }
    while (!placed.empty() && !placed.back()) placed.pop_back();
    RenderPage(rows, placed, page);
  }

  Ref<Core::Views::Paging::PageButtonsView> pages;

 private:
  Core::Views::Popups::PopupMotion motion{*this, Transition::FromRight};
};

}  // namespace Friends::Views
