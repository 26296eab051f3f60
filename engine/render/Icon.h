#pragma once

#include <memory>

#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"

class Picture;

// An icon from `resources/icons`. It takes the ink of the surface it lies on, unless it has a colour of its own, and is
// centred in its rectangle, as large as fits or as the surface's style says.
class Icon : public Graphic, public IControlLook {
 public:
  const std::shared_ptr<Picture>& GetPicture() const { return picture; }
  void SetPicture(std::shared_ptr<Picture> value);
  void SetSize(float value);  // length of the longer side; 0 = as the style says, or as fits

  void Build(Mesh& mesh, const Rect& rect) override;
  void ShowState(LookState state) override;

 private:
  std::shared_ptr<Picture> picture;
  float size = 0;
};
