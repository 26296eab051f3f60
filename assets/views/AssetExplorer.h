/*
 * Declares the views, widget mappings and signals of a two-pane explorer. The browser pane lists
 * bundles or the assets of one bundle, and the details pane describes what is selected. The panes
 * don't know each other: the browser dispatches signals, and the mediator turns them into calls on
 * the views. The mappings tie each field to a widget by its name.
 */
#pragma once

#include "assets/services/IAssetManager.h"
#include "assets/services/IManifestManager.h"
#include "base/signals/Callback.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Template.h"
#include "engine/ui/AspectFitter.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/ScrollView.h"
#include "framework/i18n/IBabel.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"

// An admin's look into the manifest: its bundles, what is in each, and a preview of every picture.
namespace Assets::Views::AssetExplorer {

// The browser and the mediator must be given the same instance, or clicks lead nowhere.
struct AssetExplorerSignals {
  Signal<Models::Source> SelectBundle, OpenBundle;  // opening null leads back to the list of bundles
  Signal<Models::Asset> SelectAsset;
};

namespace Browser {

struct ItemMapping : Qel::Mediation::ViewMapping {
  // The leading :: picks the widget type, since the member bears the same name.
  Field<::Label> Label{this, "Label"};
  Field<Button> SelectButton{this, "SelectButton"};
  Field<Object> IconUp{this, "IconUp"}, IconNext{this, "IconNext"};
};

class ItemView : public Qel::Mediation::Mapped<ItemMapping> {
 public:
  // At most one arrow shows. None hides both.
  enum class Icon { None, Up, Next };
  // Meant to be called once on a fresh row, as each call adds click handlers.
  void Render(const std::string& label, Icon icon, const Callback<>& onSelect, const Callback<>& onOpen);
};

struct BrowserMapping : Qel::Mediation::ViewMapping {
  Field<Object> ItemsHolder{this, "ItemsHolder"};
  Field<ScrollView> Scroll{this, "Scroll"};
  // Copied once for each row and placed under ItemsHolder.
  Field<Template> ItemPrefab{this, "ItemPrefab"};
};

class BrowserView : public Qel::Mediation::Mapped<BrowserMapping> {
 public:
  // Each of the two replaces the whole list, so the pane shows either bundles or assets.
  void ShowBundles(const List<Models::Source>& bundles);
  void ShowAssets(const List<Models::Asset>& assets);

 private:
  void Clear();
  ItemView& AddRow();
  Injected<AssetExplorerSignals> Signals{this};
};

}  // namespace Browser

namespace Details {

struct DetailsMapping : Qel::Mediation::ViewMapping {
  Field<Label> NameLabel{this, "NameLabel"}, DescriptionLabel{this, "DescriptionLabel"};
  // Textures are previewed in the raw image, sprites in the other one. Never more than one of them
  // is visible.
  Field<RawImage> PreviewRawImage{this, "PreviewRawImage"};
  Field<Image> PreviewImage{this, "PreviewImage"};
  // Serves both previews, and gets its ratio only when the picture has arrived.
  Field<AspectFitter> PreviewAspectRatio{this, "PreviewAspectRatio"};
};

class DetailsView : public Qel::Mediation::Mapped<DetailsMapping> {
 public:
  void ShowBundle(const Models::Source& bundle);
  void ShowAsset(const Models::Asset& asset);
  // Goes through Show, so it also drops a preview that is still on its way.
  void Clear() { Show("", ""); }

 private:
  // Resets the pane for a new selection and returns the mapping, so that the caller can add a
  // preview.
  DetailsMapping& Show(const std::string& name, const std::string& description);
  Injected<Services::IAssetManager> AssetManager{this};
  std::unique_ptr<Lifetime> selection;  // a preview that comes after the next selection is dropped
};

}  // namespace Details

struct AssetExplorerMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Label> TitleLabel{this, "TitleLabel"};
  // Spelled out in full, because the member has the same name as the namespace.
  Field<AssetExplorer::Browser::BrowserMapping> Browser{this, "Browser"};
  Field<AssetExplorer::Details::DetailsMapping> Details{this, "Details"};
};

class AssetExplorerView
    : public Qel::Sections::ViewBased::DialogSectionView<AssetExplorerMapping, Transition::FromAbove> {
 public:
  // Both are empty until Init has added the child views.
  Ref<Browser::BrowserView> browser;
  Ref<Details::DetailsView> details;
  void Init() override;
  void SetTitle(const std::string& title) { ui->TitleLabel->SetText(title); }
};

class AssetExplorerMediator : public Qel::Sections::ViewBased::SectionRealtimeMediator {
  void Init(const Value&) override;
  // Each activation starts again at the list of bundles, whatever was open before.
  void Activate() override { ShowRoot(); }
  void ShowRoot();
  // Takes the bundle itself, not a pointer: null has already been sent to ShowRoot.
  void Open(const Models::AssetManifest::Source& bundle);

  Injected<AssetExplorerView> View{this};
  Injected<AssetExplorerSignals> Signals{this};
  Injected<Services::IManifestManager> ManifestManager{this};
  Injected<Services::IAssetManager> AssetManager{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace Assets::Views::AssetExplorer
