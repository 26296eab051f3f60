#include "assets/RegisterTypes.h"

#include "assets/views/AssetExplorer.h"
#include "assets/views/DownloadProgressView.h"
#include "engine/scene/Class.h"

void RegisterAssetTypes() {
  using namespace Assets::Views;
  Class::Name<DownloadProgressMapping>("DownloadProgressMapping");
  Class::Name<AssetExplorer::AssetExplorerMapping>("AssetExplorerMapping");
  Class::Name<AssetExplorer::Browser::BrowserMapping>("AssetExplorer.BrowserMapping");
  Class::Name<AssetExplorer::Browser::ItemMapping>("AssetExplorer.ItemMapping");
  Class::Name<AssetExplorer::Details::DetailsMapping>("AssetExplorer.DetailsMapping");
}
