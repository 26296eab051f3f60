#pragma once

#include <string>

#include "engine/templates/Field.h"

// Names the icon that stands for its object in lists of a template's elements. Nothing of it shows in the game.
class HierarchyIcon : public Component {
 public:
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

  std::string IconName() const;
};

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
