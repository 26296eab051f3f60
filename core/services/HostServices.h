#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/Promise.h"
#include "base/signals/Signal.h"
#include "core/models/User.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"

// The services that the core's widgets need from the app.
namespace Core::Services {

class ITextureLoader {
 public:
  virtual ~ITextureLoader() = default;
  // The picture at an address, from the cache or the network. Never answers when it can't be had.
  virtual void GetRemoteTexture(const std::string& url, Lifetime& lifetime,
                                std::function<void(std::shared_ptr<Texture>)> done) = 0;
};

class ISpriteLoader {
 public:
  virtual ~ISpriteLoader() = default;
  virtual Promise<std::shared_ptr<Sprite>> Request(const std::string& assetName) = 0;
};

// The game mode that the player is in on the home screen.
class IWorldResolver {
 public:
  virtual ~IWorldResolver() = default;
  Signal<> ChangeSignal;
  virtual bool InNoWorld() const = 0;
  virtual bool InClassic() const = 0;
  virtual bool InEvolution() const = 0;
  virtual bool InHeadToHead() const = 0;
  virtual bool InReality() const = 0;
  virtual void ToClassic() = 0;
  virtual void ToEvolution() = 0;
  virtual void ToHeadToHead() = 0;
  virtual void ToReality() = 0;
};

class IUserInfoPresenter {
 public:
  virtual ~IUserInfoPresenter() = default;
  virtual void PopupShow(const std::shared_ptr<Models::User>& user) = 0;
  virtual void OverlayShow(const std::shared_ptr<Models::User>& user) = 0;
  virtual void OverlayHide() = 0;
};

}  // namespace Core::Services
