#pragma once

#include "engine/animation/Tween.h"
#include "engine/mediation/View.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/templates/Field.h"
#include "engine/ui/Image.h"
#include "framework/sections/ISwitcher.h"
#include "shell/mainmenu/controllers/Worlds.h"

// What looks different in each world of the home screen.
namespace Behaviours {

// Shows its object in some worlds only.
class WorldSpecificActivation : public Qel::Mediation::View {
 public:
  Field<bool> ActiveInClassic{this, "ActiveInClassic", false};  // and while there is no world
  Field<bool> ActiveInEvolution{this, "ActiveInEvolution", false};
  Field<bool> ActiveInHeadToHead{this, "ActiveInHeadToHead", false};
  Field<bool> ActiveInReality{this, "ActiveInReality", false};

  void Start() override;

 private:
  void Follow();
  Injected<MainMenu::Controllers::IWorldController> Worlds{this};
};

// The image's own sprite is the classic one.
class WorldSpecificImage : public Qel::Mediation::View {
 public:
  Field<Sprite> SpriteForEvolution{this, "SpriteForEvolution"};
  Field<Sprite> SpriteForHeadToHead{this, "SpriteForHeadToHead"};
  Field<Sprite> SpriteForReality{this, "SpriteForReality"};

  void Start() override;
  void Update() override;

 private:
  Injected<MainMenu::Controllers::IWorldController> Worlds{this};
  Ref<Image> image;
  std::shared_ptr<Sprite> spriteForClassic;
};

// Gives the background of the screens one look in the classic world and a second one in all others, and a pulse of
// light while sections change. A change of world comes before such a pulse.
class WorldSpecificBackground : public Qel::Mediation::View {
 public:
  Field<Color> ClassicWorldColor{this, "ClassicWorldColor", Color::White};
  Field<float> ClassicWorldSaturation{this, "ClassicWorldSaturation", 1};
  Field<float> ClassicWorldIntensity{this, "ClassicWorldIntensity", 1};
  Field<Color> SecondModeWorldColor{this, "SecondModeWorldColor", *Color::Parse("#ABCDEF")};
  Field<float> SecondModeWorldSaturation{this, "SecondModeWorldSaturation", 0.75f};
  Field<float> SecondModeWorldIntensity{this, "SecondModeWorldIntensity", 0.75f};
  Field<float> ChangeIntensityDuringSectionSwitchFactorClassic{
      this, "ChangeIntensityDuringSectionSwitchFactorClassic", 1.5f};
  Field<float> ChangeIntensityDuringSectionSwitchFactorSecondMode{
      this, "ChangeIntensityDuringSectionSwitchFactorSecondMode", 0.5f};
  Field<float> TweenDuringSectionSwitchDelay{this, "TweenDuringSectionSwitchDelay", 0.25f};
  Field<float> TweenDuringSectionSwitchDuration{this, "TweenDuringSectionSwitchDuration", 0.75f};

  void Start() override;

 private:
  bool IsClassic() const;
  void ToClassic();
  void ToSecondMode();
  void ToLook(const Color& color, float saturation, float intensity);
  void OnFromStart();
  void OnToStart();
  void ToIntensity(float intensity);

  Injected<MainMenu::Controllers::IWorldController> Worlds{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  std::shared_ptr<Material> material;
  Tween runningTween;
  bool inSwitchTween = false;
};

}  // namespace Behaviours
