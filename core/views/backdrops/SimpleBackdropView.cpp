/*
 * Fades a dimming image in and out, and takes or frees the clicks on what lies behind it at the
 * moment a fade starts, not when it ends.
 */
#include "core/views/backdrops/SimpleBackdropView.h"

#include "engine/animation/Tweens.h"
#include "engine/scene/Object.h"
#include "framework/ui/UIHelper.h"

namespace Core::Views::Backdrops {

void SimpleBackdropView::PostConstruct() {
  Block(false);
  ui->Image->SetColor(ui->Image->GetColor().WithAlpha(0));
  if (ui->Button) UIHelper::DetectClick(*ui->Button, {lifetime, [this] { Out(); }});
  ActivateButton(false);
}

void SimpleBackdropView::Block(bool value) {
  ui->Image->SetCatchesHits(value);
  ui->HitArea->SetActive(value);
}

void SimpleBackdropView::ActivateButton(bool active) {
  if (ui->Button) ui->Button->SetInteractable(active);
}

void SimpleBackdropView::In() {
  Block(true);
  ActivateButton(true);
  FadeTo(ui->InAlpha);
}

void SimpleBackdropView::Out() {
  Block(false);
  ActivateButton(false);
  FadeTo(0);
}

void SimpleBackdropView::FadeTo(float alpha) {
  // A fade still running would go on writing the same alpha, so an In during an Out stops it
  // first.
  Tweens::Stop(ui->Image.Get());
  Tweens::Fade(*ui->Image, alpha, ui->FadeTime);
}

}  // namespace Core::Views::Backdrops
