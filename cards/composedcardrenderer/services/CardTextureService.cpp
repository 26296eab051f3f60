#include "cards/composedcardrenderer/services/CardTextureService.h"

#include "base/Errors.h"
#include "base/Log.h"
#include "core/config/AppConfig.h"
#include "engine/runtime/Routines.h"
#include "engine/runtime/Runtime.h"
#include "framework/ui/EngineFactory.h"

namespace ComposedCardRenderer::Services {

namespace {

// The width of the cards that are composed in one frame. The frame in which their photos arrive often builds a screen,
// too, and composes a single card. Each later one takes two small cards or a larger one; narrower ones take as long.
constexpr int AtOnce = 1, InALaterFrame = 512, SmallWidth = 256;

}  // namespace

void CardTextureService::PostConstruct() {
  cardRenderer = &Qel::UI::EngineFactory::Create<Views::CardRenderer>("Card_Renderer");
}

Promise<std::shared_ptr<Texture>> CardTextureService::Request(const Core::Models::CardRenderInfo& info,
                                                              IRenderIdentifier& asker, bool forceOriginal) {
  const std::string key = asker.SliceKey();
  const bool isComposed = !forceOriginal && cardRenderer->HasComposeSetup(info.ComposedSetup);
  const std::string_view folder =
      isComposed ? AppConfig::Assets::EvolutionPrefix : AppConfig::Assets::ClassicPrefix;
  using Result = Promise<std::shared_ptr<Texture>>;
  // When a card's view is created again, it takes over the picture of the old one. That also works if the photos have
  // been unloaded meanwhile.
  if (isComposed && cardRenderer->HasComposed(asker))
    return Result::Resolved(cardRenderer->DoRenderTexture(info, asker));
  if (const auto shown = isComposed ? nullptr : originals[key].lock()) return Result::Resolved(shown);
  return Result([&](Result::Resolver resolver) {
    const auto take = [this, job = Job{info, &asker, key, isComposed, resolver}](
                          const std::shared_ptr<Texture>& photo, bool isLost) {
      Job ready = job;
      ready.info.Texture = photo;
      ready.info.Label = Localizer->Label(job.info.Source.get());
      if (isLost) ready.isComposed = cardRenderer->HasComposeSetup(job.info.ComposedSetup);
      Take(std::move(ready));
    };
    Assets->Request<Texture>(std::string(folder) + key)
        .Then(
            lifetime, [take](const std::shared_ptr<Texture>& photo) { take(photo, false); },
            [this, take](const std::exception& error) {
              Log::Error(error.what());
              take(fallBackTexture, true);
            });
  });
}

void CardTextureService::Take(Job job) {
  // Only composing takes time, so a downloaded picture doesn't queue.
  if ((waiting.empty() || !job.isComposed) && Try(job, AtOnce)) return;
  waiting.push_back(std::move(job));
  if (waiting.size() == 1) Runtime::Current().System<Routines>().Start(WorkOff(), lifetime);
}

Routine CardTextureService::WorkOff() {
  while (!waiting.empty()) {
    co_await NextFrame();
    while (!waiting.empty() && Try(waiting.front(), InALaterFrame)) waiting.pop_front();
  }
}

// The component may show another card by now.
bool CardTextureService::Try(const Job& job, int widths) {
  const auto reject = [&](const std::string& reason) {
    job.resolver.Reject(std::make_exception_ptr(InvalidOperationError(reason)));
    return true;
  };
  if (!cardRenderer || !job.asker || job.asker->IsDestroyed())
    return reject("Identifier Is Destroyed: " + job.key);
  const std::string key = job.asker->SliceKey();
  if (key.empty()) return reject("Slice is Empty: " + key);
  if (key != job.key) return reject("Slice Changed: " + key);
  if (job.isComposed && !cardRenderer->HasComposed(*job.asker)) {
    if (std::exchange(frame, Runtime::Current().frame) != Runtime::Current().frame) composedInFrame = 0;
    if (composedInFrame >= widths) return false;
    composedInFrame += std::max(job.asker->Resolution(), SmallWidth);
  }
  if (!job.isComposed && job.info.Texture != fallBackTexture) originals[job.key] = job.info.Texture;
  job.resolver.Resolve(job.isComposed ? cardRenderer->DoRenderTexture(job.info, *job.asker)
                                      : job.info.Texture);
  return true;
}

void CardTextureService::ReleaseRenderTexture(IRenderIdentifier& asker) {
  if (cardRenderer && !asker.SliceKey().empty()) cardRenderer->ReleaseRenderTexture(asker);
}

}  // namespace ComposedCardRenderer::Services
