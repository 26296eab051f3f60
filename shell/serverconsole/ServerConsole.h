#pragma once

#include "engine/mediation/ViewMapping.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"

class Context;

// Carries an admin's line of text to the game server, and shows the answer. What it means is the server's business.
namespace ServerConsole {

namespace Controllers {

class IServerConsoleController {
 public:
  virtual ~IServerConsoleController() = default;
  Signal<std::string> ReceiveConsoleOutput;
  virtual void Send(const std::string& command) = 0;
  virtual void GetCommandList() = 0;  // the answer arrives as output
};

}  // namespace Controllers

namespace Views {

struct ServerConsoleMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Button> SendButton{this, "SendButton"};
  Field<Label> ConsoleOutput{this, "ConsoleOutput"};
  Field<InputField> ConsoleInput{this, "ConsoleInput"};
};

class ServerConsoleView
    : public Qel::Sections::ViewBased::DialogSectionView<ServerConsoleMapping, Transition::FromAbove> {
 public:
  Signal<std::string> SendButtonClickSignal;
  void Init() override;
  void ShowOutput(const std::string& output) { ui->ConsoleOutput->SetText(output); }
  void AwaitCommand();  // empties the field and gives it the keyboard focus
};

class ServerConsoleMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override;
  void Activate() override { Controller->GetCommandList(); }
  Injected<ServerConsoleView> View{this};
  Injected<Controllers::IServerConsoleController> Controller{this};
};

}  // namespace Views

struct Bindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace ServerConsole
