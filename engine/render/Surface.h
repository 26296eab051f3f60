#pragma once

#include "engine/render/SurfaceMotion.h"
#include "engine/render/Theme.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"

// The ground of a button, panel, row …: draws a style of the theme in the state of the control that it
// belongs to, and moves from one to the next as the theme says. Text and icons on it take their ink from it.
class Surface : public Graphic, public IControlLook {
 public:
  const Style* GetStyle() const { return style; }
  void SetStyle(const Style* value);

  // How much of the surface shows the style's colour for what is done, 0 to 1.
  float Done() const { return done; }
  void SetDone(float share);

  // The style's, unless the template wants another one.
  Entrance GetEntrance() const { return entrance.value_or(style ? style->entrance : Entrance::None); }
  void SetEntrance(Entrance value) { entrance = value; }

  const Look& GetLook() const;
  Rect Solid() const override;  // painted by the mesh's last part
  LookState State() const { return state; }
  void ShowState(LookState value) override;

  // The surface that an element lies on: the one on its own object or the nearest above.
  static const Surface* Below(const Component& element);

  void Build(Mesh& mesh, const Rect& rect) override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class SurfaceMotion;
  void Redraw() { MarkChanged(); }
  void ShowLook();

  struct Pen;
  void BuildBars(Pen& pen) const;
  void BuildShadowAndBorders(Pen& pen) const;
  void BuildFoil(Pen& pen) const;
  void BuildStripes(Pen& pen) const;

  const Style* style = nullptr;
  LookState state = LookState::Rest;
  std::optional<Entrance> entrance;
  float done = 0;
  SurfaceMotion motion{*this};
};
