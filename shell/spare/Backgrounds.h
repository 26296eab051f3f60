#pragma once

#include "engine/mediation/View.h"
#include "engine/render/Texture.h"
#include "engine/templates/Field.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RawImage.h"
#include "framework/sections/ISwitcher.h"

namespace Behaviours {

// The picture behind all screens: clear at home and while connecting, blurred behind everything else.
class AppBackgroundSwitcher : public Qel::Mediation::View {
 public:
  Field<Texture> ClearBackground{this, "ClearBackground"};
  Field<Texture> BlurredBackground{this, "BlurredBackground"};

  void Start() override {
    View::Start();
    Get<RawImage>()->SetTexture(ClearBackground);
    Switcher->Signals.ToStart.AddListener(lifetime, this, &AppBackgroundSwitcher::Show);
  }

 private:
  void Show(const std::string& section) {
    const bool isClear = section == "World.Home" || section == "Connect";
    Get<RawImage>()->SetTexture(isClear ? ClearBackground : BlurredBackground);
  }
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

// Takes over the colour of another graphic, whatever changes it.
class MimicGraphicColor : public Component {
 public:
  Field<Graphic> MimickedGraphic{this, "MimickedGraphic"};

  void Start() override { ownGraphic = Get<Graphic>(); }
  // After this frame's tweens.
  void LateUpdate() override { ownGraphic->SetColor(MimickedGraphic->GetColor()); }

 private:
  Ref<Graphic> ownGraphic;
};

}  // namespace Behaviours
