#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/Machine.h"
#include "framework/build/AppBuildService.h"
#include "framework/types/Range.h"
#include "framework/types/SoftwareVersion.h"

// What is fixed when the program is built, grouped by who reads it. Addresses, keys and other secrets are settings; the
// functions read them from the settings file.
namespace AppConfig {

inline const Qel::Types::SoftwareVersion Version = AppVersion;
inline constexpr std::string_view BundleIdentifier = "example.velora.brivantor";
inline constexpr std::string_view AppName = "Brivantor";
inline constexpr std::string_view TeamForiOS = "VELORA0001";
inline constexpr std::string_view UniversalLinkHost = "velora.example";
inline constexpr std::string_view DynamicLinkHost = "link.velora.example";
inline constexpr std::string_view UrlScheme = "vrisdel";
inline constexpr std::string_view CodeLinkHost = "";

// The build that runs: where its boot server is. Made at the first question and kept for the process.
Qel::Build::AppBuildService& Build();
// The upper-case hexadecimal texts of the public keys that the web server may have.
std::vector<std::string> PinnedPublicKeys();
std::string StudioWebsite();  // of those who made the game; without one, the game's own

// Only builds for phones have these files.
namespace AppIcons {
inline constexpr std::string_view Beta = "Assets/Icons/beta-icon.psd";
inline constexpr std::string_view iOS = "Assets/Icons/app-icon.png";
inline constexpr std::array<std::string_view, 6> AndroidLegacy = {
    "Assets/Icons/android/192.png", "Assets/Icons/android/144.png", "Assets/Icons/android/96.png",
    "Assets/Icons/android/72.png",  "Assets/Icons/android/48.png",  "Assets/Icons/android/36.png"};
inline constexpr std::array<std::string_view, 6> AndroidBackgrounds = {
    "Assets/Icons/android/adaptiveBackground--xxxhdpi.png",
    "Assets/Icons/android/adaptiveBackground--xxhdpi.png",
    "Assets/Icons/android/adaptiveBackground--xhdpi.png",
    "Assets/Icons/android/adaptiveBackground--hdpi.png",
    "Assets/Icons/android/adaptiveBackground--mdpi.png",
    "Assets/Icons/android/adaptiveBackground--ldpi.png"};
inline constexpr std::array<std::string_view, 6> AndroidForegrounds = {
    "Assets/Icons/android/adaptiveForeground--xxxhdpi.png",
    "Assets/Icons/android/adaptiveForeground--xxhdpi.png",
    "Assets/Icons/android/adaptiveForeground--xhdpi.png",
    "Assets/Icons/android/adaptiveForeground--hdpi.png",
    "Assets/Icons/android/adaptiveForeground--mdpi.png",
    "Assets/Icons/android/adaptiveForeground--ldpi.png"};
}  // namespace AppIcons

namespace Account {
inline constexpr bool PasswordResetViaExternalUrl = false;
inline constexpr bool UseUsernameGenerator = true;
}  // namespace Account

namespace Dashboard {
inline constexpr std::string_view DashboardScene = "Dashboard";
}

namespace Registration {
inline constexpr bool AutoLoginAfterRegistration = true;
}

namespace Login {
inline bool UseAutoLogin = true;  // signs a remembered player in without asking him
}

namespace RestfulApi {
inline constexpr std::string_view Endpoint = "mobile/v1.8/";
}

namespace RealtimeApi {
inline constexpr int MaxConnectionTries = 5;
inline constexpr float RetryTimeoutSeconds = 5;
inline constexpr bool SmartfoxDebug = false;
inline constexpr int SmartfoxLevel = 300;  // warnings
}  // namespace RealtimeApi

namespace GameLobbies {
inline constexpr std::array<std::string_view, 2> AvailableForMobile = {"unlimited", "head_to_head"};
}

namespace Assets {
inline constexpr std::string_view ClassicPrefix = "cards/";
inline constexpr std::string_view EvolutionPrefix = "evo/";
inline constexpr std::string_view EmblemPrefix = "emblem_images/";
namespace Crypto {
std::string Passphrase();
std::string Salt();
inline constexpr int Iterations = 1000;
}  // namespace Crypto
}  // namespace Assets

// Slots are numbered from 0: first those of the pitch, then those of the bench.
namespace Lineup {
inline constexpr int NumberOfSlots = 21;
inline constexpr int NumberOfCards = 16;
inline constexpr int NumberOfFieldCards = 11;
inline constexpr Qel::Types::Range AllSlots{0, 20};
inline constexpr Qel::Types::Range FieldSlots{0, 15};
inline constexpr Qel::Types::Range SubstituteSlots{16, 20};
}  // namespace Lineup

namespace Card {
namespace GoalMatrix {
inline constexpr int Width = 6, Height = 4;
}
inline constexpr Qel::Types::Range VirtualPackIds{13000, 13099};  // ids that stand for packs
inline constexpr bool WithTransferValues = false;
}  // namespace Card

namespace Binder {
inline constexpr bool BurnFromBinder = false;
inline constexpr bool SwapFromBinder = false;
}  // namespace Binder

namespace Shop {
inline constexpr std::string_view VeloraProductsHubBrivantor = "velora_products";
inline constexpr std::string_view VeloraProductsHubSkylarks = "skylark_cards";
inline constexpr std::array VeloraProductsHubs = {VeloraProductsHubBrivantor, VeloraProductsHubSkylarks};
}  // namespace Shop

namespace I18n {
inline constexpr std::string_view BabelProject = "vrisdel2023-24";
inline constexpr std::string_view DefaultLocale = "en";
inline constexpr std::array<std::string_view, 18> iOSNativeLocales = {"en", "de", "el", "es", "fr", "it",
                                                                      "cs", "da", "nl", "fi", "hu", "no",
                                                                      "pl", "ro", "sk", "sv", "tr", "he"};
}  // namespace I18n

// Sign-in with a Google account, which only builds for iOS offer.
namespace Google {
inline constexpr std::string_view iOSClientId = "brivantor-ios.velora.example";
inline constexpr std::string_view iOSUrlScheme = "example.velora.brivantor-ios";
inline constexpr std::string_view ServerId = "brivantor-server.velora.example";
}  // namespace Google

namespace Cups {
inline constexpr std::array<std::string_view, 3> SupportedCupTypes = {"unlimited", "8random",
                                                                      "pick_from_random"};
}

namespace WebViews {
std::string FallbackUrl();  // of every page whose address the server leaves out
}

namespace Saga {
inline constexpr std::string_view LevelDetailTexturePath = "Saga/LevelDetail/";
}

namespace IAP {
std::string GooglePublicKey();
inline constexpr std::string_view RandomCardProductUid = "1_random_cards";
}  // namespace IAP

namespace UI::Canvas {
inline constexpr int DefaultSizeX = 1920, DefaultSizeY = 1440;
}

namespace Youtubers {
inline constexpr bool ForceRankingHub = false;
inline constexpr bool PromoCodes = false;
}  // namespace Youtubers

namespace Gigya {
inline constexpr bool Enabled = true;
inline constexpr std::string_view LoginHistoryWebsite = "een_oyq_ekdrx858_468939";
std::string ApiDomain();
std::string ApiKey();
}  // namespace Gigya

namespace Evolution {
inline constexpr std::string_view MainAddonType = "trainer";
inline constexpr int PlaceholderId = 11300;
}  // namespace Evolution

namespace Ocr {
std::string ApiEndpoint();
std::string ApiToken();
}  // namespace Ocr

namespace BeginnersMode {
inline constexpr bool EnabledForTracking = true;
inline constexpr bool EnabledForQelStart = true;
inline constexpr bool EnabledForQelConnect = true;
}  // namespace BeginnersMode

namespace AppHeader {
inline constexpr std::string_view GameModeForSecondLevel = "head_to_head";
}
namespace Achievements {
inline constexpr std::string_view GameModeForLevelUp = "head_to_head";
}
namespace CountryFlags {
inline constexpr bool ShowCountryFlagOfUsers = true;
}
namespace Codes {
inline constexpr bool CodesPerCard = true;
}

}  // namespace AppConfig
