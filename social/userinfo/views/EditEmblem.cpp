/*
 * Runs the emblem editor: the user picks a layer's tab, then an option for it, and sees the emblem
 * change. Rows, tabs and colour swatches don't call the mediator but dispatch on the shared
 * EditEmblemSignals; the mediator changes the controller's emblem and has the view draw it again.
 * Prepare binds the option list and requests the data, and EditEmblemUpdateSignal then fills the
 * view. Saving and closing are separate: the editor closes when the controller reports the emblem
 * as saved.
 */
#include "social/userinfo/views/EditEmblem.h"

#include "engine/runtime/Routine.h"
#include "engine/ui/ArrowKeys.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/ui/UIHelper.h"

namespace UserInfo::Views::EditEmblem {

using Core::Models::EmblemLayerUid;

void EmblemOptionItemView::PostConstruct() {
  layerView = ui->OptionItem->AddView<Core::Views::Emblem::EmblemLayerView>();
  // The option is read at the click, not captured, because Fill gives the same row other options
  // over time.
  UIHelper::DetectClick(*ui->SelectOptionButton, {lifetime, [this] {
                                                    if (option) Signals->UpdateOptionSignal.Dispatch(option);
                                                  }});
}

void EmblemOptionItemView::Fill(const std::shared_ptr<Models::EmblemOptionItem>& item, int) {
  option = item->option();
  ui->SelectOptionButton->GetObject().name = item->uid();
  ui->SelectOptionButton->SetInteractable(!item->locked());
  ui->LockedReasonText->SetText(item->locked_reason());
  // A locked option shows its reason in place of its picture, and its button is disabled above.
  layerView->Render(item->locked() ? nullptr : option);
  // Asked anew at each Fill, which is why a refill is enough to move the mark after a choice.
  ui->SelectionIndicator->SetActive(EmblemController->UsesEditEmblemOption(item->uid()));
  // Undoes Clear, which hides the row.
  GetObject().SetActive(true);
}

void EditEmblemView::Init() {
  emblemView = ui->WorkInProgressEmblem->AddView<Core::Views::Emblem::EmblemView>();
  optionsView = ui->OptionItemsList->AddView<EmblemOptionItemsListView>();
  const auto colors = [](const auto& row) { return row->template AddView<ColorPicker::ColorsArrayView>(); };
  layers = {
      {EmblemLayerUid::Background, ui->LayerTabBackgroundButton, ui->LayerTabBackgroundActive,
       colors(ui->ColorsForBackground)},
      {EmblemLayerUid::Icon, ui->LayerTabIconButton, ui->LayerTabIconActive, colors(ui->ColorsForIcon)},
      {EmblemLayerUid::Shape, ui->LayerTabShapeButton, ui->LayerTabShapeActive, colors(ui->ColorsForShape)}};
  for (const Layer& layer : layers) {
    // The uid is copied into a string that the handler owns, as the signal carries a std::string.
    UIHelper::DetectClick(*layer.tab, {lifetime, [this, uid = std::string(layer.uid)] {
                                         Signals->ChangeCurrentLayerSignal.Dispatch(uid);
                                       }});
  }
  UIHelper::DetectClick(*ui->SaveChangesButton, {lifetime, Signals->SaveEmblemSignal});
  UIHelper::DetectClick(*ui->CancelButton, {lifetime, Signals->CloseSignal});
}

// The options wait in a member instead of the coroutine. If the layer changes again before the
// next frame, the coroutine that resumes finds the newest options.
void EditEmblemView::RenderOptions(Models::EditEmblemInfo::Options options) {
  comingOptions = std::move(options);
  optionItems->Clear();
  Run(FillOptions());
}

Routine EditEmblemView::FillOptions() {
  co_await NextFrame();
  optionItems->Reset(comingOptions);
  optionsView->ScrollBack();
  // Comes after Reset, since it searches the rows for the selected one.
  LeadKeyboardToOptions();
}

// The tab that had the focus is now disabled.
void EditEmblemView::LeadKeyboardToOptions() {
  auto* const group = optionsView->Get<ArrowGroup>();
  if (!group) return;
  // Forgets the target of the former layer. If no row is marked as selected, it stays null and the
  // focus isn't moved.
  group->current = nullptr;
  for (const auto* row : group->GetObject().GetAllInChildren<EmblemOptionItemMapping>())
    if (row->SelectionIndicator->ActiveSelf()) group->current = &row->SelectOptionButton->GetObject();
  if (group->current) Runtime::Current().System<KeyboardFocus>().Lead(*group->current);
}

// The current tab is marked and can't be clicked, so ChangeLayer isn't started for the layer
// already shown.
void EditEmblemView::RenderLayerTabs(std::string_view currentLayer) {
  for (const Layer& layer : layers) {
    layer.activeMark->SetActive(layer.uid == currentLayer);
    layer.tab->SetInteractable(layer.uid != currentLayer);
  }
}

void EditEmblemView::RenderEmblem(const std::shared_ptr<Core::Models::Emblem>& emblem) {
  emblemView->SetEmblemFrom(emblem);
  // The swatches get the options of this very emblem, because they write picked colours into them.
  // The emblem is dereferenced here, so it mustn't be null.
  for (const Layer& layer : layers) layer.colors->Render(emblem->GetOptionForLayer(layer.uid));
}

// A colour change redraws just the emblem, while new data from the controller redraws the options
// too. The header's back button takes the same way out as Cancel, with its question about unsaved
// changes.
void EditEmblemMediator::Init(const Value&) {
  earlyListeners.Register(Controller->EditEmblemUpdateSignal, [this] {
    RenderOptions();
    RenderEmblem();
  });
  listeners.Register(Controller->EmblemSavedSignal, this, &EditEmblemMediator::Close)
      .Register(Signals->CloseSignal, this, &EditEmblemMediator::Abort)
      .Register(Signals->SaveEmblemSignal, [this] { Controller->SaveEmblem(); })
      .Register(Signals->ChangeCurrentLayerSignal, this, &EditEmblemMediator::ChangeLayer)
      .Register(Signals->ColorsUpdateSignal, this, &EditEmblemMediator::RenderEmblem)
      .Register(Signals->UpdateOptionSignal, this, &EditEmblemMediator::UpdateOption);
  Plugin->OnAppHeaderBack({this, &EditEmblemMediator::Abort});
  View->RenderLayerTabs(currentLayerForOptions);
  RenderEmblem();
}

void EditEmblemMediator::Prepare() {
  // Bound before the request, so that the list is attached when the answer fills the items.
  View->BindOptions();
  Controller->RequestEditEmblem();
}

void EditEmblemMediator::ChangeLayer(const std::string& layer) {
  // Set first, because RenderOptions reads it. The emblem isn't redrawn, as another tab doesn't
  // change it.
  currentLayerForOptions = layer;
  View->RenderLayerTabs(layer);
  RenderOptions();
}

void EditEmblemMediator::UpdateOption(const OptionPointer& option) {
  Controller->UpdateOptionForLayer(currentLayerForOptions, *option);
  // Follows the controller's update, because the rows ask the controller which option is in use. A
  // refill also spares the list the emptying and scrolling back that RenderOptions would bring.
  View->RefillOptions();
  RenderEmblem();
}

// Without changes it closes at once; otherwise Close is handed to the question as its callback.
void EditEmblemMediator::Abort() {
  if (!Controller->EmblemChanged()) return Close();
  Notifier->ShowQuestion(Babel->Get("emblem.abort_message"), {}, {}, {this, &EditEmblemMediator::Close});
}

}  // namespace UserInfo::Views::EditEmblem
