/*
 * Lets an item wrapper place, name and switch recycled slots, and hands their binding on to a
 * list. The wrapper gets its slots from `BuildSlot` and gives them back to `Fill` and `Clear`.
 * Those cast them to `RectTransformSlotView`, so a slot of another kind must not be passed.
 */
#pragma once

#include <memory>

#include "base/signals/Callback.h"
#include "framework/ui/listview/EngineUIItemWrapper.h"

class Template;

namespace Qel::UI::ListView {

// The component on each recycled slot.
class RectTransformSlotView : public Component, public ISlot {
 public:
  // Sets anchors and pivot to the upper left corner, which `LocalPosition` is then measured from.
  void Wake() override;

  Vector2 LocalPosition() const override { return GetTransform().AnchoredPosition(); }
  void SetLocalPosition(Vector2 value) override { GetTransform().SetAnchoredPosition(value); }
  const std::string& DebugName() const override { return GetObject().name; }
  void SetDebugName(std::string value) override { GetObject().name = std::move(value); }
  virtual void Fill(int /*index*/) { GetObject().SetActive(true); }
  virtual void Clear() { GetObject().SetActive(false); }
};

// Builds slots from a template and hands their binding on. Callbacks may be empty.
class RectTransformWrapConfig : public IEngineWrapConfig {
 public:
  Callback<RectTransformSlotView&, int> onFill;  // with the item's index
  Callback<RectTransformSlotView&> onClear;
  Callback<> onActiveRangeChanged;

  RectTransformWrapConfig(Vector2 itemSize, std::shared_ptr<Template> slotTemplate)
      : itemSize(itemSize), slotTemplate(std::move(slotTemplate)) {}

  Vector2 ItemSize() const override { return itemSize; }
  // The holder becomes the new slot's parent, and a template without a slot view gets one added.
  ISlot* BuildSlot(Object& holder) override;
  void Fill(ISlot& slot, int index) override;
  void Clear(ISlot& slot) override;
  void NotifyActiveRange() override;

 private:
  Vector2 itemSize;
  std::shared_ptr<Template> slotTemplate;
};

}  // namespace Qel::UI::ListView
