#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/signals/Callback.h"
#include "core/services/teamlogo/TeamLogoResolver.h"
#include "core/views/popups/PopupMotion.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RawImage.h"

// A popup with a grid of named entries, such as the clubs of an album. Like the card picker it doesn't close itself.
namespace Shared::Views::SectionPicker {

struct Entry {
  std::string Uid, Label;
  std::string Icon;  // a club's uid
};

struct Payload {
  std::string Title;
  std::vector<Entry> Entries;
  ::Callback<std::optional<Entry>> Callback;  // without an entry when the player closes the picker
};

struct SectionEntryMapping : Qel::Mediation::ViewMapping {
  Field<RawImage> IconImage{this, "IconImage"};
  Field<Object> NoClubIcon{this, "NoClubIcon", Optional};
  Field<Label> LabelText{this, "LabelText"};
  Field<Button> JumpToPageIndexButton{this, "JumpToPageIndexButton"};
};

class SectionEntryView : public Qel::Mediation::Mapped<SectionEntryMapping> {
 public:
  Signal<Entry> SelectSignal;
  void PostConstruct() override;
  void Render(std::optional<Entry> entry);

 private:
  Injected<Core::Services::TeamLogo::ITeamLogoResolver> TeamLogoResolver{this};
  std::optional<Entry> currentEntry;
};

struct SectionPickerMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"}, Backdrop{this, "Backdrop"};
  Field<Label> TitleLabel{this, "TitleLabel"};
  Field<int> PreferredPopupWidth{this, "PreferredPopupWidth", 1990},
      MinPopupWidth{this, "MinPopupWidth", 1520};
  Field<int> MinHorizontalSpacing{this, "MinHorizontalSpacing", 100};
  Field<int> EntryWidth{this, "EntryWidth", 235}, EntryHeight{this, "EntryHeight", 235};
  Field<int> PopupBaseHeight{this, "PopupBaseHeight", 273}, MaxPopupHeight{this, "MaxPopupHeight", 1300};
  Field<Transform> Popup{this, "Popup"};
  Field<Button> BackdropButton{this, "BackdropButton"}, CloseButton{this, "CloseButton"};
  Field<Object> EntryButtonHolder{this, "EntryButtonHolder"};
  Field<Template> EntryButtonPrefab{this, "EntryButtonPrefab"};
  Fields<SectionEntryMapping> InitialEntries{this, "InitialEntries", Optional};
};

class SectionPickerView : public Qel::Mediation::Mapped<SectionPickerMapping> {
 public:
  static SectionPickerView& CreateInstance();
  void Init(Payload request);  // the picker takes clicks once it has arrived
  void Remove();

 private:
  void AddEntry(Object& object, std::size_t index);
  void Answer(const std::optional<Entry>& entry);
  void Fit();

  Payload payload;
  Core::Views::Popups::PopupMotion motion{*this, Transition::Rising};
  bool isOpen = false;  // the popup has arrived, and isn't leaving
};

}  // namespace Shared::Views::SectionPicker
