/*
 * Wires up the XP progress and holds its controller. RequestProgress sends a message without
 * waiting, and the answer goes straight into the one XpProgressInfo that Info hands out. Perform
 * has to bind the types before the context's Start event runs the boot command.
 */
#include "meta/xpprogress/Bindings.h"

#include "core/ModuleBoot.h"
#include "core/controllers/base/ApiController.h"
#include "engine/inject/Context.h"
#include "meta/xpprogress/ProgressView.h"
#include "meta/xpprogress/XpProgressBoxView.h"

namespace XpProgress {

namespace {

// The schema, the request and the listener share this name, so an answer finds its description and
// its model.
constexpr const char* Message = "Me.XpProgress";

struct XpProgressSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  XpProgressSchemas() { DescriptionFor(Message).Response(SchemaObjects::XpProgress); }
};

class XpProgressController : public Core::Controllers::Base::ApiController,
                             public Controllers::IXpProgressController {
 public:
  // Hands out the controller's own model by reference, so a change made by a caller is seen by
  // everyone who reads it.
  XpProgressInfo& Info() override { return info; }
  void RequestProgress() override { Api->Send(Message); }

 private:
  // No handler is needed here, as the model takes the answer itself.
  void PostConstruct() override { Listen(Message, info); }
  XpProgressInfo info;
};

struct BootCommand : Core::ModuleBoot<XpProgressSchemas> {
  BootCommand() : ModuleBoot("XpProgress") {}
};

}  // namespace

void Bindings::Perform(Context& context) {
  // A singleton, so that whoever requests the progress and whoever shows it work with the same
  // model.
  context.injector.Bind<Controllers::IXpProgressController>().To<XpProgressController>().AsSingleton();
  context.injector.Bind<Localizers::IProgressLocalizer>().To<Localizers::ProgressLocalizer>().AsSingleton();
  context.mediation.Bind<Views::XpProgressBoxView>().To<Views::XpProgressBoxMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  Class::Names<Views::XpProgressBoxMapping>();
  // WeeklyChallenge has a ProgressMapping too and passes its own module name in the same way.
  Class::Names<Views::ProgressMapping>("XpProgress");
}

}  // namespace XpProgress
