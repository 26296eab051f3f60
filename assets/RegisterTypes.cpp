/*
 * Registers the mapping classes of the asset screens by name, those in the explorer's inner
 * namespaces together with the text "AssetExplorer".
 */
#include "assets/RegisterTypes.h"

#include "assets/views/AssetExplorer.h"
#include "assets/views/DownloadProgressView.h"
#include "engine/scene/Class.h"

void RegisterAssetTypes() {
  using namespace Assets::Views;
  Class::Names<DownloadProgressMapping, AssetExplorer::AssetExplorerMapping>();
  Class::Names<AssetExplorer::Browser::BrowserMapping, AssetExplorer::Browser::ItemMapping,
               AssetExplorer::Details::DetailsMapping>("AssetExplorer");
}
