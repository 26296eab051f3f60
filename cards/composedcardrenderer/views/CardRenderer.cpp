/*
 * Composes card pictures by filling a design with a card's values and letting a camera draw it
 * into a pooled texture. PostConstruct copies the templates once and leaves them switched off.
 * DoRenderTexture looks for a finished picture under the asker's slice key first and calls Compose
 * only when there is none. ReleaseRenderTexture gives a picture back to its pool once no known
 * asker uses its key.
 */
#include "cards/composedcardrenderer/views/CardRenderer.h"

#include "engine/runtime/Runtime.h"
#include "framework/logging/Logger.h"

namespace ComposedCardRenderer::Views {

void CardRenderer::PostConstruct() {
  wrapper = ui->Wrapper;
  // A canvas within another one would be seen by that one's camera.
  wrapper->GetObject().SetParent(nullptr);
  wrapper->SetWorldCamera(ui->Cameras->Main);

  // A number without a design still gets a null entry, because the position in the list is the
  // design's number.
  const auto build = [&](const std::shared_ptr<Template>& setup) -> Ref<ComposedCardView> {
    if (!setup) return nullptr;
    Object& copy = Template::Copy(setup, &*ui->CardSetupsHolder);
    const Ref<ComposedCardView> view = copy.Get<ComposedCardMapping>()->AddView<ComposedCardView>();
    copy.SetActive(false);
    return view;
  };
  for (const auto& setup : ui->CardSetups) cardViews.push_back(build(setup));
  for (const auto& setup : ui->PitchSetups) pitchViews.push_back(build(setup));
  for (const std::shared_ptr<Template>& matrix : ui->GoalMatrices) {
    Object& copy = Template::Copy(matrix, &*ui->GoalMatricesHolder);
    goalMatrices.emplace_back(copy.Get<GoalMatrixMapping>()->AddView<GoalMatrixView>());
  }
  wrapper->GetObject().SetActive(false);
}

void CardRenderer::OnDestroy() {
  // The canvas was taken out of its parent in PostConstruct, so it doesn't go with this object and
  // has to be destroyed here.
  if (wrapper) wrapper->GetObject().Destroy();
  View::OnDestroy();
}

// Looks at the ordinary designs alone, so a card that has just a pitch design doesn't count as
// composable.
bool CardRenderer::HasComposeSetup(int setup) const {
  return setup >= 0 && setup < static_cast<int>(cardViews.size()) && cardViews[setup];
}

std::shared_ptr<Texture> CardRenderer::DoRenderTexture(const Core::Models::CardRenderInfo& info,
                                                       Identifier& identifier) {
  // Registered before the lookup, so that an asker that merely shares a finished picture is known,
  // too, when another one releases it.
  identifiers.Add(identifier);
  PoolableRenderTexturePool& pool = PoolOf(identifier);
  const std::string key = identifier.SliceKey();
  if (auto ready = pool.Find(key)) return ready;
  const std::shared_ptr<Texture> texture = pool.Acquire(key);
  Compose(DesignOf(info.ComposedSetup, identifier.Face()), info, texture);
  return texture;
}

// The asker must still report its old key, resolution and face here, because they select the pool
// and the picture.
void CardRenderer::ReleaseRenderTexture(Identifier& identifier) {
  if (identifier.IsDestroyed()) identifiers.Remove(identifier);
  if (!identifiers.IsSliceKeyStillUsed(identifier)) PoolOf(identifier).Release(identifier.SliceKey());
}

void CardRenderer::ReleaseAllPoolables() {
  static const Qel::Logging::Logger logger("Card Renderer");
  for (auto& [kind, pool] : pools) {
    pool.ReleaseAll();
    logger.Log("PoolableRenderTexturePool pool " + ToText(kind.first) + " count -> " +
               ToText(pool.PoolSize()));
    logger.Log("PoolableRenderTexturePool acquired count -> " + ToText(pool.AcquiredSize()));
  }
}

int CardRenderer::PicturesHeld() const {
  int held = 0;
  for (const auto& [kind, pool] : pools) held += pool.AcquiredSize();
  return held;
}

PoolableRenderTexturePool& CardRenderer::PoolOf(const Identifier& identifier) {
  const int resolution = identifier.Resolution();
  // A pool is made at its first use. Askers of width 512 with the faces Print and Pitch get two
  // pools, so their pictures never mix.
  return pools.try_emplace({resolution, identifier.Face()}, resolution).first->second;
}

ComposedCardView& CardRenderer::DesignOf(int setup, Services::CardFace face) const {
  // With five pitch designs, setup 7 falls back to the ordinary design 7. Callers check the number
  // with HasComposeSetup first.
  const bool isForPitch =
      face == Services::CardFace::Pitch && setup < std::ssize(pitchViews) && pitchViews[setup];
  return *(isForPitch ? pitchViews : cardViews).at(setup);
}

void CardRenderer::Compose(ComposedCardView& card, const Core::Models::CardRenderInfo& info,
                           const std::shared_ptr<Texture>& target) {
  wrapper->GetObject().SetActive(true);
  card.GetObject().SetActive(true);
  card.LiftOverlays(*ui->TopParent);

  Guarded([&] {
    card.Render(info, imagePresenters);
    for (std::size_t i = 0; i < goalMatrices.size(); ++i) {
      // An index of -1 matches no matrix and hides them all, including one that the previous card
      // had left on.
      const bool isShown = static_cast<int>(i) == card.GoalMatrixIndex();
      goalMatrices[i]->GetObject().SetActive(isShown);
      if (isShown) goalMatrices[i]->Render(info.StrikeMatrix, info.SaveMatrix);
    }
    const CamerasMapping& cameras = *ui->Cameras;
    // The masker draws first, because the main camera's picture may use its result.
    if (cameras.Masker) cameras.Masker->Render();
    cameras.Main->target = target;
    cameras.Main->Render();
  });

  card.LowerOverlays();
  card.GetObject().SetActive(false);
  wrapper->GetObject().SetActive(false);
}

}  // namespace ComposedCardRenderer::Views
