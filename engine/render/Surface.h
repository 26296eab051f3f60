#pragma once

#include "engine/render/SurfaceMotion.h"
#include "engine/render/Theme.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"

// The background of a button, panel or row. It draws a style of the theme in the state of the control it belongs to,
// and animates changes of that state. Text and icons on it take their colour from it.
class Surface : public Graphic, public IControlLook {
 public:
  const Style* GetStyle() const { return style; }
  void SetStyle(const Style* value);

  // Share of the surface that is filled with the style's colour for progress, 0 to 1.
  float Done() const { return done; }
  void SetDone(float share);

  // The style's entrance, unless the template sets another one.
  Entrance GetEntrance() const { return entrance.value_or(style ? style->entrance : Entrance::None); }
  void SetEntrance(Entrance value) { entrance = value; }

  const Look& GetLook() const;
  Rect Solid() const override;  // drawn by the last part of the mesh
  // Whether a point of its transform lies in a corner of the rectangle that the slanted sides leave to the neighbours.
  bool LeavesFree(Vector2 point) const;
  LookState State() const { return state; }
  void ShowState(LookState value) override;

  // The surface that an element lies on: on its own object or the nearest parent with one.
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
