/*
 * Turns the VIP feature's navigation requests into home signals, which HomeMediator maps to the
 * sections "Vips.Hub" and "Vips.OnlineRanking".
 */
#pragma once

#include "meta/vips/IPlugin.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "shell/mainmenu/HomeSignals.h"

namespace Dashboard::Services {

class VIPsPlugin : public Adapter<VIPs::Services::IPlugin, VIPsPlugin> {
  void ToVIPsHub() override { HomeSignals->ToVIPsHub.Dispatch(); }
  void ToOnlineRanking() override { HomeSignals->ToOnlineRanking.Dispatch(); }
  Injected<MainMenu::Views::HomeSignals> HomeSignals{this};
};

}  // namespace Dashboard::Services
