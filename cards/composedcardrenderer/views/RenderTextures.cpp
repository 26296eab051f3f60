/*
 * Manages the textures that cards are composed into, and the list of components that want them. A
 * pool serves one resolution and files each texture in use under its slice key until Release hands
 * it back. RenderIdentifiers answers whether another component still needs the same picture.
 */
#include "cards/composedcardrenderer/views/RenderTextures.h"

#include <algorithm>

namespace ComposedCardRenderer::Views {

namespace {

// A resolution is a width: 512 gives 714.4, which the cast cuts to a height of 714.
constexpr float HeightOfWidth = 1.395349f;

}  // namespace

PoolableRenderTexture::PoolableRenderTexture(int resolution)
    : texture(std::make_shared<Texture>("Poolable_Render_Texture_" + std::to_string(resolution), resolution,
                                        static_cast<int>(static_cast<float>(resolution) * HeightOfWidth))) {}

PoolableRenderTexturePool::PoolableRenderTexturePool(int resolution)
    : pool([resolution] { return std::make_shared<PoolableRenderTexture>(resolution); },
           [](const auto& poolable) { poolable->texture->Release(); }, 1) {}

std::shared_ptr<Texture> PoolableRenderTexturePool::Find(const std::string& sliceKey) const {
  const auto* found = acquired.Find(sliceKey);
  return found ? (*found)->texture : nullptr;
}

std::shared_ptr<Texture> PoolableRenderTexturePool::Acquire(const std::string& sliceKey) {
  // The key must not be in use yet. The assignment would replace the entry through which Release
  // finds the earlier texture.
  return (acquired[sliceKey] = pool.Acquire())->texture;
}

void PoolableRenderTexturePool::Release(const std::string& sliceKey) {
  // The pool gets the object back before the entry goes, because found points into the dictionary.
  // An unknown key changes nothing.
  if (const auto* found = acquired.Find(sliceKey)) pool.Release(*found);
  acquired.Remove(sliceKey);
}

void PoolableRenderTexturePool::ReleaseAll() {
  for (const std::string& key : acquired.Keys()) Release(key);
}

void RenderIdentifiers::Add(Identifier& identifier) {
  DropDead();
  if (!all.Contains(&identifier)) all.Add(&identifier);
}

void RenderIdentifiers::Remove(Identifier& identifier) { all.Remove(&identifier); }

// A component that showed nothing when it was destroyed hasn't unregistered itself.
void RenderIdentifiers::DropDead() {
  all = all.FindAll([](const Ref<Identifier>& one) { return static_cast<bool>(one); });
}

bool RenderIdentifiers::IsSliceKeyStillUsed(const Identifier& except) {
  // Has to come before the search, which calls methods on each entry and would otherwise meet
  // references to destroyed components.
  DropDead();
  const std::string key = except.SliceKey();
  return std::any_of(all.begin(), all.end(), [&](const Ref<Identifier>& other) {
    // The asking component is left out, since it would match itself. Key, resolution and face must
    // all agree for a picture to count as shared.
    return other.Get() != &except && other->Resolution() == except.Resolution() &&
           other->Face() == except.Face() && other->SliceKey() == key;
  });
}

}  // namespace ComposedCardRenderer::Views
