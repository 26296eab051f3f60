#pragma once

#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/sections/viewbased/SubSectionMediator.h"

class Context;

// The way to people who make videos of the game. It is switched off: its entry leads nowhere, and its box on the home
// screen gives way to something else.
namespace Youtubers {

namespace Services {
class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual void ToYoutubers() = 0;
  virtual void OpenSuggestChannel() = 0;
};
}  // namespace Services

struct YoutubersBoxMapping : Qel::Mediation::ViewMapping {
  Field<Object> ActiveWhenHidden{this, "ActiveWhenHidden"};
  Field<Button> YoutubersButton{this, "YoutubersButton"};
  Field<CanvasGroup> NewVideosBox{this, "NewVideosBox"};
  Field<Label> NewVideosText{this, "NewVideosText"};
};

class YoutubersBoxView
    : public Qel::Mediation::Mapped<YoutubersBoxMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override {}
  void Prepare();
};

struct NullBindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace Youtubers
