/*
 * Fits a dialog's height to its content through a routine that runs on the layout group and
 * resumes a frame later.
 */
#include "framework/ui/DialogHelper.h"

#include "engine/runtime/Routine.h"
#include "engine/scene/Object.h"
#include "engine/ui/LayoutGroup.h"

namespace Qel::UI {

namespace {

Routine ResizeLater(Ref<Transform> dialog, float baseHeight, Ref<VerticalLayoutGroup> layout) {
  co_await NextFrame();
  // Either may have been destroyed during that frame.
  if (!dialog || !layout) co_return;
  float height = baseHeight;
  for (const Object* child : layout->GetObject().Children()) {
    // Hidden children don't count: a base of 100 with shown children of 40 and 60 gives 200. Gaps
    // between them aren't added.
    if (child->ActiveSelf()) height += child->transform.Height();
  }
  dialog->SetHeight(height);
}

}  // namespace

void DialogHelper::Resize(Transform& dialog, float baseHeight, VerticalLayoutGroup& layout) {
  layout.Run(ResizeLater(&dialog, baseHeight, &layout));
}

}  // namespace Qel::UI
