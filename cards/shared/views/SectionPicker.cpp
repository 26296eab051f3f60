/*
 * Builds the picker's grid from the entries of its payload, sizes the popup to fit and reports the
 * player's choice. Init must come first, as it stores the payload that the other steps read. A
 * click on a cell goes through its SelectSignal to Answer, as do the close buttons with an empty
 * entry, and Answer passes it to the opener's callback.
 */
#include "cards/shared/views/SectionPicker.h"

#include "core/config/AppConfig.h"
#include "engine/render/Screen.h"
#include "framework/ui/EngineFactory.h"
#include "framework/ui/UIHelper.h"

namespace Shared::Views::SectionPicker {

void SectionEntryView::PostConstruct() {
  UIHelper::DetectClick(*ui->JumpToPageIndexButton, {lifetime, [this] {
                                                       if (currentEntry) SelectSignal.Dispatch(*currentEntry);
                                                     }});
  Render({});
}

void SectionEntryView::Render(std::optional<Entry> entry) {
  currentEntry = std::move(entry);
  GetObject().SetActive(currentEntry.has_value());
  ui->LabelText->SetText(currentEntry ? currentEntry->Label : "");
  ui->IconImage->SetTexture(currentEntry ? TeamLogoResolver->Resolve(currentEntry->Icon) : nullptr);
  // Without a texture the image is switched off and the optional substitute icon takes its place.
  ui->IconImage->GetObject().SetActive(ui->IconImage->GetTexture() != nullptr);
  if (ui->NoClubIcon) ui->NoClubIcon->SetActive(!ui->IconImage->GetTexture());
}

SectionPickerView& SectionPickerView::CreateInstance() {
  return Qel::UI::EngineFactory::Create<SectionPickerView>("SectionPicker/SectionPicker");
}

void SectionPickerView::Init(Payload request) {
  payload = std::move(request);
  for (Button* close : {&*ui->CloseButton, &*ui->BackdropButton})
    UIHelper::DetectClick(*close, {lifetime, [this] { Answer({}); }});
  ui->TitleLabel->SetText(payload.Title);
  std::size_t index = 0;
  // Cells already placed are used first and copies fill the rest. With 3 placed and 5 entries 2
  // copies are made; with 5 placed and 3 entries the last 2 stay hidden.
  for (const Ref<SectionEntryMapping>& placed : ui->InitialEntries) AddEntry(placed->GetObject(), index++);
  while (index < payload.Entries.size())
    AddEntry(Template::Copy(ui->EntryButtonPrefab, &*ui->EntryButtonHolder), index++);
  Fit();
  motion.Init(*ui->Dialog, *ui->Backdrop);
  motion.Show([this] { isOpen = true; });
}

void SectionPickerView::AddEntry(Object& object, std::size_t index) {
  auto* view = object.Add<SectionEntryView>();
  view->SelectSignal.AddListener(lifetime, [this](const Entry& entry) { Answer(entry); });
  if (index < payload.Entries.size()) view->Render(payload.Entries[index]);
}

void SectionPickerView::Fit() {
  const Screen& screen = Runtime::Current().System<Screen>();
  // Converts the screen's width to canvas units by its aspect ratio; the lower bound of 1 avoids a
  // division by zero.
  const int room = screen.Width() * AppConfig::UI::Canvas::DefaultSizeY / std::max(1, screen.Height()) -
                   ui->MinHorizontalSpacing;
  const int width = room >= ui->PreferredPopupWidth ? ui->PreferredPopupWidth : ui->MinPopupWidth;
  const int columns = width / ui->EntryWidth;
  // Rounds up. With the default sizes, 1990 / 235 gives 8 columns, so 20 entries need (20 + 7) / 8
  // = 3 rows and a height of 273 + 3 * 235 = 978.
  const int rows = (static_cast<int>(payload.Entries.size()) + columns - 1) / columns;
  const int height = std::min(ui->PopupBaseHeight + ui->EntryHeight * rows, *ui->MaxPopupHeight);
  ui->Popup->SetSize({static_cast<float>(width), static_cast<float>(height)});
}

void SectionPickerView::Answer(const std::optional<Entry>& entry) {
  if (!isOpen) return;
  // The opener normally removes the picker. If it has gone, the picker would cover the screen for ever.
  payload.Callback.Alive() ? payload.Callback(entry) : Remove();
}

void SectionPickerView::Remove() {
  // Cleared before the motion starts, so clicks on the leaving popup give no answer.
  isOpen = false;
  motion.Dismiss();
}

}  // namespace Shared::Views::SectionPicker
