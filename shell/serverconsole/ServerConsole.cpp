/*
 * Connects the admin console's view to the game server and binds its parts into the application. A
 * submitted line goes from the view's signal through the mediator to the controller, which sends
 * it as a "Server.Command" message. The reply comes back to OnReply and travels by
 * ReceiveConsoleOutput to the mediator, which puts it into the view. ConsoleEntry is the way in
 * and opens the section for admins only.
 */
#include "shell/serverconsole/ServerConsole.h"

#include "core/ModuleBoot.h"
#include "core/controllers/IUserController.h"
#include "core/controllers/base/ApiController.h"
#include "core/models/Error.h"
#include "core/schemas/SchemaObjects.h"
#include "engine/inject/Context.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/ui/UIHelper.h"
#include "shell/serverconsole/IEntry.h"

namespace ServerConsole {

namespace {

constexpr const char *Message = "Server.Command", *Section = "ServerConsole";

struct ServerConsoleSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  ServerConsoleSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    DescriptionFor(Message).Request({{"command", String}}).Response(Error + BasicSchema{{"output", String}});
  }
};

class ServerConsoleController : public Core::Controllers::Base::ApiController,
                                public Controllers::IServerConsoleController {
 public:
  // Shares its message name with GetCommandList, which sends no "command" at all. Replies to both
  // therefore arrive in OnReply and are shown the same way.
  void Send(const std::string& command) override { Api->Send(Message, {{"command", command}}); }
  void GetCommandList() override { Api->Send(Message); }

 private:
  void PostConstruct() override { Listen(Message, &ServerConsoleController::OnReply); }
  void OnReply(const ServerEvent& event) {
    Core::Models::ShowError(*Notifier, event);
    // Errors and output are handled independently. A reply without a text under "output"
    // dispatches nothing, so the view keeps showing the previous answer.
    if (const auto* output = event.o.Get("output").If<std::string>()) ReceiveConsoleOutput.Dispatch(*output);
  }
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

class ConsoleEntry : public Service, public IEntry {
  void EnterAdminConsole() override {
    // For a player who is not an admin the call does nothing and gives no message.
    if (Users->Me()->admin()) Switcher->To(Section);
  }
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<Core::Controllers::IUserController> Users{this};
};

using BootCommand = Core::ModuleBoot<ServerConsoleSchemas>;

}  // namespace

namespace Views {

void ServerConsoleView::Init() {
  // The button and the input field's submit share this handler, so both send the text as it stands
  // at that moment.
  const auto send = [this] { SendButtonClickSignal.Dispatch(ui->ConsoleInput->Text()); };
  UIHelper::DetectClick(*ui->SendButton, {lifetime, send});
  UIHelper::DetectInputSubmit(*ui->ConsoleInput, {lifetime, send});
  ShowOutput("");
  AwaitCommand();
}

void ServerConsoleView::AwaitCommand() {
  ui->ConsoleInput->SetText("");
  ui->ConsoleInput->Select();
  Runtime::Current().System<KeyboardFocus>().Lead(ui->ConsoleInput->GetObject());
}

void ServerConsoleMediator::Init(const Value&) {
  listeners
      .Register(Controller->ReceiveConsoleOutput,
                [this](const std::string& output) { View->ShowOutput(output); })
      .Register(View->SendButtonClickSignal, [this](const std::string& command) {
        // An empty line is dropped here and never reaches the server.
        if (command.empty()) return;
        Controller->Send(command);
        // Clears the field without waiting for the reply, so the next command can be typed while
        // the answer is still under way.
        View->AwaitCommand();
      });
}

}  // namespace Views

void Bindings::Perform(::Context& context) {
  Injector& injector = context.injector;
  injector.Get<Qel::Sections::ISwitcher>()->Map<Views::ServerConsoleView>(
      Section, "ServerConsole/Sections/Section - ServerConsole");
  injector.Bind<IEntry>().To<ConsoleEntry>().AsSingleton();
  // Has to be a singleton: the mediator must listen to the signal of the same object that receives
  // the server's replies.
  injector.Bind<Controllers::IServerConsoleController>().To<ServerConsoleController>().AsSingleton();
  context.mediation.Bind<Views::ServerConsoleView>().To<Views::ServerConsoleMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() { Class::Names<Views::ServerConsoleMapping>(); }

}  // namespace ServerConsole
