// Compiled once for the core and what rests on it. No source includes this.
#pragma once

#include "cmake/precompiled/engine.h"
#include "core/controllers/base/ApiController.h"
#include "core/models/User.h"
#include "framework/i18n/IBabel.h"
#include "framework/logging/Logger.h"
#include "framework/models/EventModel.h"
#include "framework/notifications/Notifier.h"
#include "framework/queues/Q.h"
#include "framework/remote/EventDispatcher.h"
#include "framework/remote/IActionApi.h"
#include "framework/sections/ISwitcher.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "framework/sections/viewbased/SectionView.h"
#include "framework/ui/UIHelper.h"
