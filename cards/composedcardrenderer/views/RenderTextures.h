#pragma once

#include <memory>
#include <string>

#include "base/collections/Dictionary.h"
#include "base/collections/List.h"
#include "cards/composedcardrenderer/services/ICardTextureService.h"
#include "engine/scene/Ref.h"
#include "framework/pooling/Pool.h"

namespace ComposedCardRenderer::Views {

// The texture that a card is drawn into. Between two cards it needs no graphics memory.
class PoolableRenderTexture : public Qel::Pooling::IPoolable {
 public:
  explicit PoolableRenderTexture(int resolution);
  void Acquire() override {}
  void Release() override { texture->Free(); }
  const std::shared_ptr<Texture> texture;
};

// The composed pictures of one resolution, by their slice keys.
class PoolableRenderTexturePool {
 public:
  explicit PoolableRenderTexturePool(int resolution);

  std::shared_ptr<Texture> Find(const std::string& sliceKey) const;  // or none
  std::shared_ptr<Texture> Acquire(const std::string& sliceKey);
  void Release(const std::string& sliceKey);
  void ReleaseAll();
  int PoolSize() const { return pool.CurrentPoolSize(); }
  int AcquiredSize() const { return acquired.Count(); }

 private:
  Qel::Pooling::Pool<PoolableRenderTexture> pool;
  Dictionary<std::string, std::shared_ptr<PoolableRenderTexture>> acquired;
};

// The living components that have asked for a composed picture.
class RenderIdentifiers {
 public:
  using Identifier = Services::IRenderIdentifier;
  void Add(Identifier& identifier);  // a second time changes nothing
  void Remove(Identifier& identifier);
  bool IsSliceKeyStillUsed(const Identifier& except);  // by others, in the same resolution
  int Size() const { return all.Count(); }

 private:
  void DropDead();
  List<Ref<Identifier>> all;
};

}  // namespace ComposedCardRenderer::Views
