/*
 * Declares the editor's view, its option rows and the mediator between them and the emblem
 * controller. The mediator remembers which layer is being edited; the view holds the item
 * collection that the list displays and a table that ties each layer to its tab and swatches.
 * Clicks come back through the injected EditEmblemSignals, which rows, view and mediator share.
 * BindOptions has to be called before the options can appear.
 */
#pragma once

#include "core/views/emblem/EmblemView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "framework/i18n/IBabel.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "framework/ui/listview/RectTransformListView.h"
#include "social/userinfo/IPlugin.h"
#include "social/userinfo/views/ColorPicker.h"

// The emblem editor: an option for each of three layers, and the colours of each.
namespace UserInfo::Views::EditEmblem {

struct EmblemOptionItemMapping : Qel::Mediation::ViewMapping {
  Field<Button> SelectOptionButton{this, "SelectOptionButton"};
  Field<Core::Views::Emblem::EmblemLayerMapping> OptionItem{this, "OptionItem"};
  Field<Label> LockedReasonText{this, "LockedReasonText"};
  Field<Object> SelectionIndicator{this, "SelectionIndicator"};
};

// One option in the list. The list fills and clears such a row repeatedly, so nothing of a former
// option may remain after Fill.
class EmblemOptionItemView
    : public Qel::Mediation::Mapped<EmblemOptionItemMapping,
                                    Qel::UI::ListView::RectTransformItemView<Models::EmblemOptionItem>> {
 public:
  void PostConstruct() override;
  void Fill(const std::shared_ptr<Models::EmblemOptionItem>& item, int index) override;
  void Clear() override { GetObject().SetActive(false); }

 private:
  // Null until the first Fill, which the click handler checks. It is set for locked options too;
  // there the disabled button prevents the choice.
  OptionPointer option;
  Ref<Core::Views::Emblem::EmblemLayerView> layerView;
  Injected<Controllers::IEmblemController> EmblemController{this};
  Injected<EditEmblemSignals> Signals{this};
};

// Exists to put the emblem's own row type into the slots of the general list.
class EmblemOptionItemsListView : public Qel::UI::ListView::RectTransformListView<Models::EmblemOptionItem> {
  EmblemOptionItemView* AddItemView(Qel::UI::ListView::RectTransformSlotView& slot) override {
    return slot.GetObject().Add<EmblemOptionItemView>();
  }
};

struct EditEmblemMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Button> SaveChangesButton{this, "SaveChangesButton"}, CancelButton{this, "CancelButton"};
  Field<Core::Views::Emblem::EmblemMapping> WorkInProgressEmblem{this, "WorkInProgressEmblem"};
  Field<Qel::UI::ListView::RectTransformListMapping> OptionItemsList{this, "OptionItemsList"};
  // One group of swatches for each layer. All three are drawn with each emblem, not just that of
  // the current tab.
  Field<ColorPicker::ColorsArrayMapping> ColorsForBackground{this, "ColorsForBackground"};
  Field<ColorPicker::ColorsArrayMapping> ColorsForIcon{this, "ColorsForIcon"};
  Field<ColorPicker::ColorsArrayMapping> ColorsForShape{this, "ColorsForShape"};
  Field<Object> LayerTabBackgroundActive{this, "LayerTabBackgroundActive"};
  Field<Object> LayerTabIconActive{this, "LayerTabIconActive"};
  Field<Object> LayerTabShapeActive{this, "LayerTabShapeActive"};
  Field<Button> LayerTabBackgroundButton{this, "LayerTabBackgroundButton"};
  Field<Button> LayerTabIconButton{this, "LayerTabIconButton"};
  Field<Button> LayerTabShapeButton{this, "LayerTabShapeButton"};
};

class EditEmblemView
    : public Qel::Sections::ViewBased::DialogSectionView<EditEmblemMapping, Transition::FromAbove> {
 public:
  void Init() override;
  // Needed once, since optionItems stays the same object afterwards and only its contents change.
  void BindOptions() { optionsView->InitCollection(optionItems); }
  void RenderOptions(Models::EditEmblemInfo::Options options);  // empty at once, and filled a frame later
  // Fills the rows again from the same items, for when the selection has changed but not the
  // options.
  void RefillOptions() { optionsView->Refill(); }
  void RenderLayerTabs(std::string_view currentLayer);
  void RenderEmblem(const std::shared_ptr<Core::Models::Emblem>& emblem);

 private:
  // Gathers what belongs to one layer, so that tabs and swatches are handled in loops. A further
  // layer would need an entry in Init and its fields in the mapping.
  struct Layer {
    // Doesn't own its text: it refers to the EmblemLayerUid constants.
    std::string_view uid;
    Ref<Button> tab;
    Ref<Object> activeMark;
    Ref<ColorPicker::ColorsArrayView> colors;
  };
  // Waits a frame, then fills the list, scrolls back and moves the keyboard focus, in that order.
  Routine FillOptions();
  void LeadKeyboardToOptions();

  std::vector<Layer> layers;
  Ref<Core::Views::Emblem::EmblemView> emblemView;
  Ref<EmblemOptionItemsListView> optionsView;
  // Made with the view and never replaced, as the bound list would otherwise go on showing the old
  // collection.
  std::shared_ptr<EmblemOptionItemsListView::Items> optionItems =
      std::make_shared<EmblemOptionItemsListView::Items>();
  // What FillOptions will show when it resumes; a later RenderOptions overwrites it.
  Models::EditEmblemInfo::Options comingOptions;
  Injected<EditEmblemSignals> Signals{this};
};

class EditEmblemMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override;
  void Prepare() override;
  void ChangeLayer(const std::string& layer);
  void UpdateOption(const OptionPointer& option);
  // Draws the options of the current layer, so currentLayerForOptions must be set before the call.
  void RenderOptions() {
    View->RenderOptions(Controller->EditEmblemInfo.GetOptionsForLayer(currentLayerForOptions));
  }
  // Passes the emblem being edited, which already contains unsaved choices.
  void RenderEmblem() { View->RenderEmblem(Controller->EditableEmblem); }
  void Abort();
  // Leaves without asking. Abort is the way that checks for changes first.
  void Close() { Switcher->Back(); }

  // The editor opens on the icon layer. A picked option is stored under this layer, so it has to
  // match the options on display; emptying the list at once on a change of tab helps to keep that
  // so.
  std::string currentLayerForOptions{Core::Models::EmblemLayerUid::Icon};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Controllers::IEmblemController> Controller{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Services::IPlugin> Plugin{this};
  Injected<EditEmblemSignals> Signals{this};
  Injected<EditEmblemView> View{this};
};

}  // namespace UserInfo::Views::EditEmblem
