/*
 * Declares the gallery section. HubMediator has HubView prepare itself when the section is
 * initialised, and HubView fills its ItemView slots from a list of thumbnail paths. The slots are
 * created once and reused for each page, so an ItemView must cope with changing paths.
 */
#pragma once

#include "core/views/paging/PageButtonsView.h"
#include "engine/mediation/Mapped.h"
#include "framework/i18n/IBabel.h"
#include "framework/notifications/Notifier.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "framework/sections/viewbased/SectionView.h"
#include "meta/screenshots/Overlay.h"

// The player's pictures, newest first, a page at a time.
namespace IngameScreenshots::Views {

struct ItemMapping : ViewMapping {
  Field<ThumbnailMapping> Thumbnail{this, "Thumbnail"};
  Field<Label> Date{this, "Date"};
  Field<Button> ShareButton{this, "ShareButton"}, DeleteButton{this, "DeleteButton"};
};

// One slot of the page. It deletes nothing itself but reports the wish, as the list belongs to
// HubView.
class ItemView : public Qel::Mediation::Mapped<ItemMapping> {
 public:
  Signal<std::string> DeleteSignal;  // the thumbnail's path

  void PostConstruct() override;
  void Render(const std::string& path);  // of a thumbnail; an empty one hides the slot

 private:
  Injected<ScreenshotSignals> Signals{this};
  Injected<IScreenshotsService> ScreenshotService{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Ref<ThumbnailView> thumbnail;
  std::string actualPath;
  // Bounds the load for actualPath; a change of path replaces it, which drops the older load's
  // result.
  std::optional<Lifetime> loading;
};

struct HubMapping : ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Object> NoScreenshots{this, "NoScreenshots"};
  Field<float> PopInDuration{this, "PopInDuration", 0.5f};
  // Their number is the page size. There must be at least one, as ShowPage divides by it.
  Fields<ItemMapping> HubItems{this, "HubItems"};
  Field<Core::Views::Paging::PageButtonsMapping> Pages{this, "Pages"};
};

class HubView : public Qel::Mediation::Mapped<HubMapping, Qel::Sections::ViewBased::SectionView> {
 public:
  void Init() override;
  // Call once, after Init: it appends the slots and needs pages to show the first page.
  void Prepare();

 private:
  Qel::Queues::Step GetInTransition() override;
  Qel::Queues::Step GetOutTransition() override;
  void ShowPage(std::size_t wanted);  // or the last one
  void AskToDelete(const std::string& path);
  void Delete(const std::string& path);

  Injected<ScreenshotSignals> Signals{this};
  Injected<IScreenshotsService> Service{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Ref<Core::Views::Paging::PageButtonsView> pages;
  // Counted from 0, while the page buttons get it counted from 1.
  std::size_t page = 0;
  std::vector<Ref<ItemView>> hubItems;
  // Read once in Prepare and afterwards changed only by Delete.
  std::vector<std::string> thumbnails;
};

class HubMediator : public Qel::Sections::ViewBased::SectionRealtimeMediator {
  void Init(const Value&) override { View->Prepare(); }
  Injected<HubView> View{this};
};

}  // namespace IngameScreenshots::Views
