#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <variant>
#include <vector>

class Component;
class Runtime;
struct NativeObject;

// What goes over the bridge: nothing, a flag, a whole number, a text or an object of the other side.
using NativeValue = std::variant<std::monostate, bool, int, std::string, std::shared_ptr<NativeObject>>;
using NativeArguments = std::vector<NativeValue>;

// An object or the static side of a class: its operations by name. An object is released with its last pointer.
struct NativeObject {
  std::map<std::string, std::function<NativeValue(const NativeArguments&)>> operations;

  // Throws `InvalidOperationError` when there is no such operation, and whatever the operation throws.
  NativeValue Call(const std::string& operation, const NativeArguments& arguments = {}) const;
  template <class T>
  T Call(const std::string& operation, const NativeArguments& arguments = {}) const {
    return std::get<T>(Call(operation, arguments));
  }
};

// The way to services of a phone's operating system. On a computer stand-ins take their place.
//
//   bridge.Class("android.hardware.Camera").operations["getNumberOfCameras"] = [](auto&) { return 1; };
//   int cameras = bridge.Class("android.hardware.Camera").Call<int>("getNumberOfCameras");
//
// A service answers later, with a message to a scene object by its name:
//
//   bridge.Receive(*this, "OnRegistered", [this](const std::string& token) { … });    // in the component
//   bridge.Send("AndroidPushManager", "OnRegistered", token);                         // in the stand-in
//
// Calls and answers hold tokens and signatures: only their names may reach a log.
class NativeBridge {
 public:
  explicit NativeBridge(Runtime& runtime);

  NativeObject& Class(const std::string& name) { return classes[name]; }

  using Handler = std::function<void(const std::string& text)>;
  void Receive(Component& component, std::string method, Handler handler);
  // Delivered in the next frame. Without an active object of that name that knows the method: a log line.
  void Send(std::string object, std::string method, std::string text = {});

 private:
  struct Receiver;
  struct Message {
    std::string object, method, text;
  };
  void Deliver();

  std::map<std::string, NativeObject> classes;
  std::vector<std::shared_ptr<Receiver>> receivers;
  std::vector<Message> messages;
};
