/*
 * Looks the icon's name up by the enum's number, except for Custom, which takes the name from its
 * own field.
 */
#include "shell/spare/HierarchyIcon.h"

std::string HierarchyIcon::IconName() const {
  static constexpr const char* Map[] = {"ui__btn_primary__idle", "ui__btn_secondary__idle",
                                        "ui__btn_close__idle",   "ui__btn_back_arrow__idle",
                                        "ui__input_field",       "ui__checkbox__hierarchy_icon",
                                        "ui__dropdown__icon",    nullptr,
                                        "ui__btn_danger__idle",  "ui__btn_popup_close__idle"};
  // Custom has a null entry, so it's tested first.
  return Icon == IconType::Custom ? CustomName.Get() : Map[static_cast<int>(Icon.Get())];
}
