#pragma once

#include "engine/templates/Values.h"
#include "engine/ui/Layout.h"

// Keeps the shape of its rectangle.
class AspectFitter : public Layout {
 public:
  enum class Fit {
    HeightFollows,  // the width stays
    WidthFollows,
    Inside,   // as large as the parent allows, in its middle
    Outside,  // as small as covers the parent
  };

  void SetRatio(float value);
  void SetFit(Fit value) { Set(fit, value); }

 protected:
  void Arrange() override;

 private:
  float ratio = 1;
  Fit fit = Fit::HeightFollows;
};

constexpr auto NamesOf(AspectFitter::Fit) {
  return NamedValues<AspectFitter::Fit>({{"height", AspectFitter::Fit::HeightFollows},
                                         {"width", AspectFitter::Fit::WidthFollows},
                                         {"inside", AspectFitter::Fit::Inside},
                                         {"outside", AspectFitter::Fit::Outside}});
}
