/*
 * Fills one design with a card's data. PostConstruct attaches a view to each layer that the
 * template names, and Render hands the same card to all of them in a fixed order. PostConstruct
 * has to run first, as Render relies on the values view. Lifting and lowering the overlays is left
 * to the renderer, which does so around the drawing.
 */
#include "cards/composedcardrenderer/views/ComposedCardView.h"

namespace ComposedCardRenderer::Views {

namespace {

// Empty entries are skipped, so a view's position can differ from that of its mapping.
template <class View, class Mapping>
void AddViews(const Fields<Mapping>& mappings, std::vector<Ref<View>>& views) {
  for (const Ref<Mapping>& mapping : mappings) {
    if (mapping) views.emplace_back(mapping->template AddView<View>());
  }
}

// The special kinds are tested first, and a mapping that is neither of them gets the plain text
// view.
Ref<ITextView> AddTextView(TextMapping& mapping) {
  if (dynamic_cast<TextSplitterMapping*>(&mapping)) return mapping.AddView<TextSplitterView>();
  if (dynamic_cast<NameSurnameStylerMapping*>(&mapping)) return mapping.AddView<NameSurnameStylerView>();
  return mapping.AddView<TextView>();
}

}  // namespace

void ComposedCardView::PostConstruct() {
  values = ui->Values->AddView<ValuesView>();
  AddViews(ui->Activators, activators);
  for (const Ref<TextMapping>& text : ui->Texts) {
    if (text) texts.push_back(AddTextView(*text));
  }
  AddViews(ui->PositionDependents, positions);
  AddViews(ui->Images, images);
  AddViews(ui->ColorSetter, colorSetters);
  AddViews(ui->TeamLogos, teams);
  AddViews(ui->ShinyOverlays, shinyOverlays);
  if (ui->ShadowOverlay) shadow = ui->ShadowOverlay->AddView<ShadowOverlayView>();
}

void ComposedCardView::Render(const CardRenderInfo& info, ImagePresenters& presenters) {
  for (const Ref<RawImage>& image : ui->PlayerImages) image->SetTexture(info.Texture);
  if (ui->PlayerMasker) ui->PlayerMasker->SetTexture(info.Texture);
  values->Render(info);
  for (const auto& activator : activators) activator->Render(info);
  for (const auto& text : texts) text->Render(info);
  // Comes after the texts, because the curves have to be applied to the new wording. The picture
  // is drawn within the same call of the renderer, so waiting for the next Update would be too
  // late.
  for (const auto& curved : ui->CurvedTexts) curved->ForceRun();
  for (const auto& position : positions) position->Render(info);
  for (const auto& image : images) image->Render(info, presenters);
  for (const auto& colorSetter : colorSetters) colorSetter->Render(info);
  for (const auto& team : teams) team->Render(info, presenters);
  if (shadow) shadow->Render(info);
  for (const auto& overlay : shinyOverlays) overlay->Render(info);
}

void ComposedCardView::LiftOverlays(Object& top) {
  for (const auto& overlay : shinyOverlays) overlay->Lift(top);
}

void ComposedCardView::LowerOverlays() {
  for (const auto& overlay : shinyOverlays) overlay->Lower();
}

}  // namespace ComposedCardRenderer::Views
