#pragma once

class Transform;
class VerticalLayoutGroup;

namespace Qel::UI {

class DialogHelper {
 public:
  // One frame later, when the layout has settled, the dialog is as high as its base and all that the group shows.
  static void Resize(Transform& dialog, float baseHeight, VerticalLayoutGroup& layout);
};

}  // namespace Qel::UI
