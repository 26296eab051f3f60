#pragma once

#include "core/views/paging/PageButtonsView.h"
#include "core/views/popups/PopupMotion.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "social/friends/Controllers.h"

namespace Friends::Views {

struct PopupMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Popup{this, "Popup"}, Backdrop{this, "Backdrop"};
  Field<Button> BackdropButton{this, "BackdropButton"}, CloseButton{this, "CloseButton"};
  Field<Core::Views::Paging::PageButtonsMapping> PaginationArea{this, "PaginationArea"};
  Field<Object> EmptyResultInfo{this, "EmptyResultInfo"};
  Field<Object> EmptyRows{this, "EmptyRows"};  // behind the players' rows
};

// Protects the player who moves up into an answered row from a click that was meant for his predecessor.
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

  Ref<Core::Views::Paging::PageButtonsView> pages;

 private:
  Core::Views::Popups::PopupMotion motion{*this, Transition::FromRight};
};

}  // namespace Friends::Views
