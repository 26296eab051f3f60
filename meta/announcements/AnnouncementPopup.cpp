/*
 * Fills and plays the dialog of one announcement. The presenter creates the view from its prefab,
 * Present renders the texts, image and link and returns a step, and playing that step shows the
 * dialog until its close button is clicked.
 */
#include "meta/announcements/AnnouncementPopup.h"

#include "core/views/popups/PopupMotion.h"
#include "framework/External.h"
#include "framework/queues/Q.h"
#include "framework/ui/EngineFactory.h"
#include "framework/ui/UIHelper.h"

namespace Announcements::Views {

using Models::Announcement;

void ImageView::Render(const Announcement& announcement) {
  GetObject().SetActive(announcement.HasImage());
  ui->Image->Render(announcement.image_url());
}

void LinkView::PostConstruct() {
  // The link is read at the press, so the button opens the one that Render stored last. Without a
  // link the whole object is inactive.
  UIHelper::DetectPressDown(*ui->LinkButton, {lifetime, [this] { Qel::External::OpenUrl(link->url()); }});
}

void LinkView::Render(const Announcement& announcement) {
  link = announcement.link();
  GetObject().SetActive(announcement.HasLink());
  if (link) ui->Label->SetText(link->label());
}

void AnnouncementPopupView::Render(const Announcement& announcement) {
  const bool hasText = !announcement.text().empty();
  ui->TitleText->SetText(announcement.title());
  ui->MessageText->SetText(announcement.text());
  ui->MessageHolder->SetActive(hasText);
  // The separator stands between text and image, so it needs both.
  ui->SeparatorHolder->SetActive(hasText && announcement.HasImage());
  ui->Image->AddView<ImageView>()->Render(announcement);
  ui->Link->AddView<LinkView>()->Render(announcement);
}

Qel::Queues::Step AnnouncementPopupView::Present(const Announcement& announcement) {
  using Qel::Queues::Q;

  Render(announcement);
  // Destroying comes last, because the steps before it still use the dialog and the backdrop.
  return Q::Script(Transition::Rising.In(*ui->Dialog, *ui->Backdrop),
                   Core::Views::Popups::ClickOn(*ui->CloseButton),
                   Transition::Rising.Out(*ui->Dialog, *ui->Backdrop),
                   Q::Delegation(lifetime, [this] { GetObject().Destroy(); }));
}

void AnnouncementPopupPresenter::Show(const Announcement& announcement, Lifetime& lifetime,
                                      std::function<void()> done) {
  Qel::UI::EngineFactory::Create<AnnouncementPopupView>(PopupPrefab)
      .Present(announcement)
      ->Play(lifetime, std::move(done));
}

}  // namespace Announcements::Views
