#pragma once

#include <string_view>

#include "engine/templates/TemplateBody.h"

// What every element can say about its object: name, activity, place. The readers throw `ValueError`.
struct ObjectAttribute {
  std::string_view name;
  void (*read)(Template::Body::Node& node, std::string_view text);
};

// They are read in this order, and later ones build on the earlier ones.
extern const ObjectAttribute ObjectAttributes[12];
