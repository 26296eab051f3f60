/*
 * Fills the explorer's two panes and links them by signals. Rows in the browser dispatch a
 * selection or an opening, and the mediator answers by showing details or by replacing the list.
 * The details pane requests previews from the asset manager and ties each to the current
 * selection. Going back to the root list also clears the asset manager's cache.
 */
#include "assets/views/AssetExplorer.h"

#include "assets/services/AssetSourceHelper.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"

namespace Assets::Views::AssetExplorer {

using Services::AssetSourceHelper;

namespace Browser {

void ItemView::Render(const std::string& label, Icon icon, const Callback<>& onSelect,
                      const Callback<>& onOpen) {
  ui->Label->SetText(label);
  ui->IconUp->SetActive(icon == Icon::Up);
  ui->IconNext->SetActive(icon == Icon::Next);
  // An empty callback means that the row doesn't react to that gesture, so nothing is registered
  // for it.
  if (onSelect) UIHelper::DetectClick(*ui->SelectButton, onSelect);
  if (onOpen) UIHelper::DetectDoubleClick(*ui->SelectButton, onOpen);
}

void BrowserView::ShowBundles(const List<Models::Source>& bundles) {
  Clear();
  for (const Models::Source& bundle : bundles) {
    // A click selects the bundle and a double click opens it. Both callbacks hold their own copy
    // of `bundle`, since they run long after the loop.
    AddRow().Render(bundle->Name, ItemView::Icon::Next,
                    {lifetime, [this, bundle] { Signals->SelectBundle.Dispatch(bundle); }},
                    {lifetime, [this, bundle] { Signals->OpenBundle.Dispatch(bundle); }});
  }
}

void BrowserView::ShowAssets(const List<Models::Asset>& assets) {
  Clear();
  // The way back: it has no click action, and a double click dispatches null, which the mediator
  // takes as a request for the root list.
  AddRow().Render("...", ItemView::Icon::Up, {},
                  {lifetime, [this] { Signals->OpenBundle.Dispatch(nullptr); }});
  for (const Models::Asset& asset : assets) {
    // Assets can be selected but not opened, hence the empty last callback.
    AddRow().Render(AssetSourceHelper::NameInBundle(*asset), ItemView::Icon::None,
                    {lifetime, [this, asset] { Signals->SelectAsset.Dispatch(asset); }}, {});
  }
}

// Both lists start with this, or the new rows would be added below the old ones.
void BrowserView::Clear() {
  ui->Scroll->SetPosition({0, 1});
  Qel::UI::ViewHelper::EmptyTransform(ui->ItemsHolder->transform);
}

ItemView& BrowserView::AddRow() { return *Template::Copy(ui->ItemPrefab, &*ui->ItemsHolder).Add<ItemView>(); }

}  // namespace Browser

namespace Details {

DetailsMapping& DetailsView::Show(const std::string& name, const std::string& description) {
  // Replacing the lifetime ends the previous one, and with it the wait for an earlier preview.
  // Without this, a slow picture could appear under the name of the asset selected after it.
  selection = std::make_unique<Lifetime>();
  ui->NameLabel->SetText(name);
  ui->DescriptionLabel->SetText(description);
  // Both preview widgets are emptied and hidden, as the last selection may have used either.
  // ShowAsset turns on the one it needs.
  ui->PreviewRawImage->SetTexture(nullptr);
  ui->PreviewRawImage->GetObject().SetActive(false);
  ui->PreviewImage->SetSprite(nullptr);
  ui->PreviewImage->GetObject().SetActive(false);
  return *ui;
}

void DetailsView::ShowBundle(const Models::Source& bundle) {
  Show(bundle->Name, "<b>Loading:</b>\n" + bundle->Loading + "\n\n<b>URL:</b>\n" + bundle->Url);
}

void DetailsView::ShowAsset(const Models::Asset& asset) {
  // A reference to the view's own mapping, so the callbacks below can still use it after this
  // method has returned.
  DetailsMapping& ui =
      Show(asset->Name, "<b>Type:</b>\n" + asset->Type + "\n\n<b>Encrypted:</b>\n" +
                            (asset->IsEncrypted ? "Yes" : "No") + "\n\n<b>Source:</b>\n" + asset->Source);
  if (asset->Type == Models::AssetType::Texture) {
    ui.PreviewRawImage->GetObject().SetActive(true);
    // Show must have run before this, because it creates the `selection` that the request is tied
    // to.
    AssetManager->Request<Texture>(asset->Name)
        .Then(*selection, [&ui](const std::shared_ptr<Texture>& texture) {
          ui.PreviewRawImage->SetTexture(texture);
          // The casts keep the fraction: 300 by 200 gives 1.5, where whole numbers would give 1.
          ui.PreviewAspectRatio->SetRatio(static_cast<float>(texture->Width()) /
                                          static_cast<float>(texture->Height()));
        });
  } else if (asset->Type == Models::AssetType::Sprite) {
    ui.PreviewImage->GetObject().SetActive(true);
    AssetManager->Request<Sprite>(asset->Name).Then(*selection, [&ui](const std::shared_ptr<Sprite>& sprite) {
      ui.PreviewImage->SetSprite(sprite);
      // Taken from the sprite's region: one of 64 by 128 gives 0.5.
      ui.PreviewAspectRatio->SetRatio(sprite->region.width / sprite->region.height);
    });
  }
}

}  // namespace Details

void AssetExplorerView::Init() {
  // Both child views must exist before details->Clear() below and before the mediator shows its
  // first list.
  browser = ui->Browser->AddView<Browser::BrowserView>();
  details = ui->Details->AddView<Details::DetailsView>();
  SetTitle("");
  details->Clear();
}

void AssetExplorerMediator::Init(const Value&) {
  // Only subscribes. The first list is shown by Activate.
  listeners
      .Register(Signals->SelectBundle,
                [this](const Models::Source& bundle) { View->details->ShowBundle(bundle); })
      .Register(Signals->SelectAsset, [this](const Models::Asset& asset) { View->details->ShowAsset(asset); })
      .Register(Signals->OpenBundle,
                [this](const Models::Source& bundle) { bundle ? Open(*bundle) : ShowRoot(); });
}

void AssetExplorerMediator::ShowRoot() {
  // May be null, in which case the list is simply empty.
  const auto manifest = ManifestManager->Manifest();
  View->SetTitle("Bundles");
  View->browser->ShowBundles(manifest ? manifest->Bundles.Values() : List<Models::Source>());
  View->details->Clear();
  // Comes after the details are cleared, when no preview is shown or awaited any more.
  AssetManager->ClearCache();
}

void AssetExplorerMediator::Open(const Models::AssetManifest::Source& bundle) {
  // Collects the assets whose bundle name matches. The result is a list of its own, which can be
  // sorted in place.
  auto assets = ManifestManager->Manifest()->Assets.Values().FindAll(
      [&](const Models::Asset& asset) { return AssetSourceHelper::BundleName(*asset) == bundle.Name; });
  const Culture culture(Babel->CurrentLocale().CultureValue);
  // Sorts by the rules of the player's current language and by the full name, although the rows
  // show the name within the bundle.
  std::ranges::sort(assets, [&](const Models::Asset& one, const Models::Asset& other) {
    return culture.SortsBefore(one->Name, other->Name);
  });
  View->SetTitle("Bundle: " + bundle.Name);
  View->browser->ShowAssets(assets);
  View->details->Clear();
}

}  // namespace Assets::Views::AssetExplorer
