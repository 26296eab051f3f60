#include "assets/RegisterTypes.h"

#include "assets/views/DownloadProgressView.h"
#include "engine/scene/Class.h"

void RegisterAssetTypes() { Class::Name<Assets::Views::DownloadProgressMapping>("DownloadProgressMapping"); }
