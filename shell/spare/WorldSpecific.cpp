/*
 * Makes objects, images and backgrounds of the home screen follow the current world. The
 * activation reacts to state changes, the image asks again in each update, and the background
 * fades its material when a world is entered. The background also listens to section switches:
 * FromStart moves the intensity away and ToStart brings it back. Both kinds of fade share
 * runningTween, and inSwitchTween tells whether a pulse still waits for its way back.
 */
#include "shell/spare/WorldSpecific.h"

#include "engine/animation/Tweens.h"

namespace Behaviours {

namespace {

constexpr const char* Saturation = "_Saturation";
constexpr const char* Intensity = "_Intensity";

// The one of these that belongs to the current world.
template <class T>
const T& ForWorld(MainMenu::Controllers::WorldMachine& worlds, const T& headToHead, const T& reality,
                  const T& evolution, const T& classic) {
  // Classic is the answer when none of the three matches. The result refers to one of the
  // arguments, so it must be used while they exist.
  if (worlds.IsIn(worlds.HeadToHeadWorld)) return headToHead;
  if (worlds.IsIn(worlds.RealityWorld)) return reality;
  if (worlds.IsIn(worlds.EvolutionWorld)) return evolution;
  return classic;
}

}  // namespace

void WorldSpecificActivation::Start() {
  View::Start();
  // Follow also shows the object again, so the signal has to reach it while the object is
  // inactive.
  Worlds->States().StateChangeSignal().AddListener(lifetime, this, &WorldSpecificActivation::Follow);
  Follow();
}

void WorldSpecificActivation::Follow() {
  GetObject().SetActive(
      ForWorld(Worlds->States(), ActiveInHeadToHead, ActiveInReality, ActiveInEvolution, ActiveInClassic));
}

void WorldSpecificImage::Start() {
  View::Start();
  image = Get<Image>();
  // Must be read before the first Update, which replaces the image's sprite.
  spriteForClassic = image->GetSprite();
}

void WorldSpecificImage::Update() {
  image->SetSprite(ForWorld(Worlds->States(), SpriteForHeadToHead.Get(), SpriteForReality.Get(),
                            SpriteForEvolution.Get(), spriteForClassic));
}

void WorldSpecificBackground::Start() {
  View::Start();
  auto* graphic = Get<Graphic>();
  if (!graphic->GetMaterial()) graphic->SetMaterial(std::make_shared<Material>());
  material = graphic->GetMaterial();
  // Set at once, so that in another world the fade of ToSecondMode starts from the classic look.
  material->SetColor(Material::MainColor, ClassicWorldColor);
  material->SetFloat(Saturation, ClassicWorldSaturation);
  material->SetFloat(Intensity, ClassicWorldIntensity);
  if (!IsClassic()) ToSecondMode();

  auto& worlds = Worlds->States();
  worlds.ClassicWorld->EnterSignal.AddListener(lifetime, this, &WorldSpecificBackground::ToClassic);
  for (const auto& world : {worlds.HeadToHeadWorld, worlds.RealityWorld, worlds.EvolutionWorld})
    world->EnterSignal.AddListener(lifetime, this, &WorldSpecificBackground::ToSecondMode);
  Switcher->Signals.FromStart.AddListener(lifetime, this, &WorldSpecificBackground::OnFromStart);
  Switcher->Signals.ToStart.AddListener(lifetime, this, &WorldSpecificBackground::OnToStart);
}

bool WorldSpecificBackground::IsClassic() const {
  return Worlds->States().IsIn(Worlds->States().ClassicWorld);
}

void WorldSpecificBackground::ToClassic() {
  ToLook(ClassicWorldColor, ClassicWorldSaturation, ClassicWorldIntensity);
}

void WorldSpecificBackground::ToSecondMode() {
  ToLook(SecondModeWorldColor, SecondModeWorldSaturation, SecondModeWorldIntensity);
}

void WorldSpecificBackground::ToLook(const Color& color, float saturation, float intensity) {
  constexpr float ToWorldDuration = 1;
  runningTween.Stop();
  // The pulse is given up. With the flag cleared, a ToStart that follows can't replace this fade.
  inSwitchTween = false;
  Sequence change;
  change.Insert(0, Tweens::Property(material, std::string(Material::MainColor), color, ToWorldDuration))
      .Insert(0, Tweens::Property(material, Saturation, saturation, ToWorldDuration))
      .Insert(0, Tweens::Property(material, Intensity, intensity, ToWorldDuration))
      .EndWith(lifetime);
  runningTween = change;
}

void WorldSpecificBackground::OnFromStart() {
  // A fade that still plays isn't cut off. If it belongs to a change of world, the flag is false
  // and OnToStart does nothing either.
  if (runningTween.IsPlaying()) return;
  inSwitchTween = true;
  // Relative to the present value: with the defaults 1 * 1.5 = 1.5 in the classic world and 0.75 *
  // 0.5 = 0.375 otherwise.
  ToIntensity(material->GetFloat(Intensity) * (IsClassic()
                                                   ? ChangeIntensityDuringSectionSwitchFactorClassic
                                                   : ChangeIntensityDuringSectionSwitchFactorSecondMode));
}

void WorldSpecificBackground::OnToStart() {
  if (!inSwitchTween) return;
  inSwitchTween = false;
  // Goes to the configured value instead of undoing the factor, so a pulse cut short leaves no
  // error behind.
  ToIntensity(IsClassic() ? ClassicWorldIntensity : SecondModeWorldIntensity);
}

void WorldSpecificBackground::ToIntensity(float intensity) {
  runningTween.Stop();
  runningTween = Tweens::Property(material, Intensity, intensity, TweenDuringSectionSwitchDuration)
                     .SetDelay(TweenDuringSectionSwitchDelay)
                     .EndWith(lifetime);
}

}  // namespace Behaviours
