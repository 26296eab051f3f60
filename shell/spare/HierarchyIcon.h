/*
 * Turns a choice in a template into the name of an icon: IconName uses the chosen value as an
 * index into a table, or returns CustomName for Custom. NamesOf pairs the same values with their
 * texts.
 */
#pragma once

#include <string>

#include "engine/templates/Field.h"

// Names the icon that stands for its object in lists of a template's elements. Nothing of it shows in the game.
class HierarchyIcon : public Component {
 public:
  // The order must match Map in IconName, since the number is the index: DangerButton is 8 and
  // finds ui__btn_danger__idle. A value inserted in the middle would shift the names after it.
  enum class IconType {
    PrimaryButton,
    SecondaryButton,
    CloseIcon,
    BackIcon,
    InputField,
    Checkbox,
    Dropdown,
    Custom,
    DangerButton,
    PopupClose,
  };
  Field<IconType> Icon{this, "Icon", IconType::PrimaryButton};
  Field<std::string> CustomName{this, "CustomName", ""};

  std::string IconName() const {
    static constexpr const char* Map[] = {"ui__btn_primary__idle", "ui__btn_secondary__idle",
                                          "ui__btn_close__idle",   "ui__btn_back_arrow__idle",
                                          "ui__input_field",       "ui__checkbox__hierarchy_icon",
                                          "ui__dropdown__icon",    nullptr,
                                          "ui__btn_danger__idle",  "ui__btn_popup_close__idle"};
    // A std::string can't be made from the null entry at 7, so Custom must not get to the table.
    return Icon == IconType::Custom ? CustomName.Get() : Map[static_cast<int>(Icon.Get())];
  }
};

// The parameter only picks this overload by its type; its value isn't used.
constexpr auto NamesOf(HierarchyIcon::IconType) {
  using enum HierarchyIcon::IconType;
  return NamedValues<HierarchyIcon::IconType>({{"PrimaryButton", PrimaryButton},
                                               {"SecondaryButton", SecondaryButton},
                                               {"CloseIcon", CloseIcon},
                                               {"BackIcon", BackIcon},
                                               {"InputField", InputField},
                                               {"Checkbox", Checkbox},
                                               {"Dropdown", Dropdown},
                                               {"Custom", Custom},
                                               {"DangerButton", DangerButton},
                                               {"PopupClose", PopupClose}});
}
