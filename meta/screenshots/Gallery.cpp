/*
 * Shows saved pictures in a fixed set of slots and lets the player page, share and delete. HubView
 * keeps the sorted thumbnail paths and hands each slot one path; ItemView loads that file in the
 * background. A deletion runs from the slot's DeleteSignal through a question to Delete, which
 * updates the list and leaves the files to the DeleteScreenshot signal.
 */
#include "meta/screenshots/Gallery.h"

#include "engine/device/Files.h"
#include "engine/render/Texture.h"
#include "engine/runtime/Background.h"
#include "framework/sections/viewbased/Transition.h"
#include "framework/ui/UIHelper.h"

namespace IngameScreenshots::Views {

void ItemView::PostConstruct() {
  thumbnail = ui->Thumbnail->AddView<ThumbnailView>();
  UIHelper::DetectClick(*ui->ShareButton, {lifetime, [this] {
                                             Signals->ShareScreenshot.Dispatch(
                                                 ScreenshotService->GetFullSizeFromThumbnail(actualPath));
                                           }});
  UIHelper::DetectClick(*ui->DeleteButton, {lifetime, [this] { DeleteSignal.Dispatch(actualPath); }});
}

void ItemView::Render(const std::string& path) {
  GetObject().SetActive(!path.empty());
  // A slot whose path is unchanged keeps its picture, so showing the page again after a deletion
  // reloads only the slots that got another one.
  if (std::exchange(actualPath, path) == path) return;
  // Ends the previous load's lifetime, so that a late result can't land in a slot that now shows
  // another picture.
  loading.emplace();
  thumbnail->ActivatePlaceholder();
  if (path.empty()) return;
  const auto taken = ScreenshotService->GetCreationTime(path);
  ui->Date->SetText(taken ? Babel->Localize(*taken, Babel->Get("screenshots.date")) : "");
  Background([path] {
    const std::string bytes = Files::Read(path).value_or("");
    return Pixels::Decode(std::as_bytes(std::span(bytes)));
  })
      .Then(
          *loading,
          [this](const Pixels& pixels) {
            thumbnail->Render(std::make_shared<Texture>("Loaded Texture", pixels));
          },
          [this](const std::exception&) { thumbnail->Render(nullptr); });
}

void HubView::Init() {
  pages = ui->Pages->AddView<Core::Views::Paging::PageButtonsView>();
  pages->NextPageSignal.AddListener(lifetime, [this] { ShowPage(page + 1); });
  pages->PreviousPageSignal.AddListener(lifetime, [this] { ShowPage(page - 1); });
}

void HubView::Prepare() {
  for (const auto& slot : ui->HubItems)
    hubItems.emplace_back(slot->AddView<ItemView>())
        ->DeleteSignal.AddListener(lifetime, this, &HubView::AskToDelete);
  thumbnails = Service->GetThumbnails();
  std::ranges::sort(thumbnails, std::greater());
  ShowPage(0);
}

void HubView::ShowPage(std::size_t wanted) {
  // With 6 slots, 13 pictures give (13 - 1) / 6 = 2 as the last page and 12 give 1, so a full page
  // isn't followed by an empty one.
  const std::size_t slots = hubItems.size(), last = thumbnails.empty() ? 0 : (thumbnails.size() - 1) / slots;
  page = std::min(wanted, last);
  ui->NoScreenshots->SetActive(thumbnails.empty());
  for (std::size_t slot = 0, picture = page * slots; slot < slots; ++slot, ++picture)
    hubItems[slot]->Render(picture < thumbnails.size() ? thumbnails[picture] : "");
  const int number = static_cast<int>(page) + 1;
  // -1 stands for no such page: on the first of three pages the call is Render(1, -1, 2).
  pages->Render(number, page > 0 ? number - 1 : -1, page < last ? number + 1 : -1);
}

void HubView::AskToDelete(const std::string& path) {
  Notifier->ShowQuestion(
      Babel->Get("screenshots.delete.question.label"), Babel->Get("screenshots.delete.question.yes"),
      Babel->Get("screenshots.delete.question.no"), {lifetime, [this, path] { Delete(path); }}, {});
}

void HubView::Delete(const std::string& path) {
  // A second confirmation for the same picture finds nothing and sends no signal.
  if (!std::erase(thumbnails, path)) return;
  // Steps back a page if the deleted picture was alone on the last one.
  ShowPage(page);
  Signals->DeleteScreenshot.Dispatch(path);
}

Qel::Queues::Step HubView::GetInTransition() {
  return Transition{.pops = true, .in = ui->PopInDuration}.In(*ui->Dialog);
}

Qel::Queues::Step HubView::GetOutTransition() { return Transition::Popping.Out(*ui->Dialog); }

}  // namespace IngameScreenshots::Views
