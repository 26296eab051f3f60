/*
 * Lets game code call operations of a phone's system by class and name, with a desktop's answers
 * registered in the constructor, and carries messages back. `Send` only queues a message;
 * `Deliver` hands it in the Routines step to the receivers that match its method and whose active
 * object bears its name.
 */
#include "engine/device/NativeBridge.h"

#include <filesystem>
#include <fstream>
#include <utility>

#include "base/Errors.h"
#include "base/Log.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

struct NativeBridge::Receiver {
  Ref<Component> component;
  std::string method;
  Handler handler;
};

namespace {

// One camera may show up as several devices; its pictures come from the one with index 0.
int CountCameras() {
  int count = 0;
  std::error_code none;
  for (const auto& entry : std::filesystem::directory_iterator("/sys/class/video4linux", none)) {
    // Stays -1 when the index file can't be opened, so that device isn't counted.
    int index = -1;
    std::ifstream(entry.path() / "index") >> index;
    count += index == 0;
  }
  return count;
}

}  // namespace

NativeValue NativeObject::Call(const std::string& operation, const NativeArguments& arguments) const {
  const auto found = operations.find(operation);
  if (found == operations.end()) throw InvalidOperationError("There is no native operation " + operation);
  return found->second(arguments);
}

NativeBridge::NativeBridge(Runtime& runtime) {
  runtime.On(FrameStep::Routines, runtime.lifetime, [this] { Deliver(); });
  Class("android.hardware.Camera").operations["getNumberOfCameras"] = [](auto&) { return CountCameras(); };
  // A desktop asks its player for no permissions, so a program has them all.
  const auto activity = std::make_shared<NativeObject>();
  activity->operations["checkSelfPermission"] = [](auto&) { return true; };
  Class("android.app.Activity").operations["current"] = [activity](auto&) { return activity; };
}

void NativeBridge::Receive(Component& component, std::string method, Handler handler) {
  // Receivers whose component is gone are removed only here; until then `Deliver` skips them.
  std::erase_if(receivers, [](const auto& receiver) { return !receiver->component; });
  receivers.push_back(std::make_shared<Receiver>(&component, std::move(method), std::move(handler)));
}

void NativeBridge::Send(std::string object, std::string method, std::string text) {
  messages.push_back({std::move(object), std::move(method), std::move(text)});
}

void NativeBridge::Deliver() {
  // The queue is emptied first, so a message that a handler sends waits for the next delivery
  // instead of changing the list being walked.
  for (const auto& message : std::exchange(messages, {})) {
    bool received = false;
    // A copy, since a handler may call `Receive`, which changes `receivers`; the shared pointers
    // keep the running handler alive.
    for (const auto& receiver : std::vector(receivers)) {
      if (!receiver->component || receiver->method != message.method) continue;
      const Object& object = receiver->component->GetObject();
      if (object.name != message.object || !object.ActiveInHierarchy()) continue;
      received = true;
      Guarded([&] { receiver->handler(message.text); });
    }
    if (!received)
      Log::Warning("Nobody receives the native message " + message.object + "." + message.method);
  }
}
