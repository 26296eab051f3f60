#include "match/Presentation.h"

#include "engine/inject/Context.h"
#include "match/controllers/classic/ChatController.h"
#include "match/localizers/GameLocalizer.h"
#include "match/models/Finished.h"
#include "match/schemas/GameFinishedSchemas.h"

namespace Match::Presentation {

void Perform(Context& context) {
  context.injector.Bind<Localizers::IGameLocalizer>().To<Localizers::GameLocalizer>().AsSingleton();
}

void NameTypes() {}

}  // namespace Match::Presentation
