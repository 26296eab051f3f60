/*
 * Draws a row of marks, one for each page, and turns clicks on them or on the two end buttons into
 * signals. `PageIndexNaviView` takes the marks from a reusable set, sizes them to fit their holder
 * and gives each its index. No view here changes the page itself: the row shows a new current page
 * only when `Render` is called again.
 */
#pragma once

#include "collection/binder/views/BinderView.h"
#include "engine/render/Picture.h"
#include "engine/ui/VectorImage.h"

// One mark for each page of the album, between the buttons to its ends.
namespace VirtualBinder::Views::PageNavigation {

struct PageIndexMapping : ViewMapping {
  Field<VectorImage> IconImage{this, "IconImage"};
  Field<Picture> ActiveIconAsset{this, "ActiveIconAsset"}, InactiveIconAsset{this, "InactiveIconAsset"};
  Field<Button> JumpToPageIndexButton{this, "JumpToPageIndexButton"};
};

class PageIndexView : public BinderView<PageIndexMapping> {
 public:
  static constexpr int EmptyIndex = -1;

  void PostConstruct() override {
    // The index is read at the moment of the click, so this one listener stays right when the mark
    // is later rendered for another page.
    UIHelper::DetectClick(*ui->JumpToPageIndexButton,
                          {lifetime, [this] { Signals->PageIndexSignal.Dispatch(pageIndex); }});
    Render(EmptyIndex, false);
  }
  void Render(int index, bool active) {
    pageIndex = index;
    // The mark of the current page takes no clicks.
    ui->JumpToPageIndexButton->SetInteractable(!active);
    ui->IconImage->SetPicture(active ? ui->ActiveIconAsset.Get() : ui->InactiveIconAsset.Get());
    GetObject().SetActive(index >= 0);
  }

 private:
  int pageIndex = EmptyIndex;
};

struct PageIndexNaviMapping : ViewMapping {
  Field<Button> FirstPageButton{this, "FirstPageButton"}, LastPageButton{this, "LastPageButton"};
  Field<Object> PageIndexButtonHolder{this, "PageIndexButtonHolder"};
  Field<Template> PageIndexButtonPrefab{this, "PageIndexButtonPrefab"};
  Fields<PageIndexMapping> InitialPageIndices{this, "InitialPageIndices", Optional};
  Field<float> WidestMark{this, "WidestMark", 40};  // many marks move closer together, so that all fit
};

class PageIndexNaviView : public BinderView<PageIndexNaviMapping> {
 public:
  void PostConstruct() override {
    UIHelper::DetectClick(*ui->FirstPageButton, {lifetime, Signals->FirstPageSignal});
    UIHelper::DetectClick(*ui->LastPageButton, {lifetime, Signals->LastPageSignal});
    marks.Init(ui->InitialPageIndices, *ui->PageIndexButtonHolder, ui->PageIndexButtonPrefab);
  }
  void Render(const Models::Pages& pages, int currentPageIndex) {
    const Vector2 room = ui->PageIndexButtonHolder->transform.Size();
    // In a holder 400 wide, 8 pages would allow 50 each and get the widest 40, while 20 pages get
    // 20 each. Without pages the divisor is 1, not 0.
    const float width = std::min(*ui->WidestMark, room.x / static_cast<float>(std::max(1, pages.Count())));
    int index = 0;
    for (const auto& mark : marks.Provide(pages.Count())) {
      mark->GetTransform().SetSize({width, room.y});
      // Marks beyond the number of pages get `EmptyIndex`, and its negative value hides them.
      mark->Render(index < pages.Count() ? index : PageIndexView::EmptyIndex, index == currentPageIndex);
      ++index;
    }
  }

 private:
  Entries<PageIndexView> marks;
};

}  // namespace VirtualBinder::Views::PageNavigation
