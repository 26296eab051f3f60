#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <utility>

#include "base/Value.h"
#include "framework/remote/ApiObject.h"

namespace Qel::Models {

class Model;

}  // namespace Qel::Models

// The one way in which models are made: constructed, then updated with the data, if there is any. A base constructor
// couldn't reach the `Update` of the class that is being made.
template <std::derived_from<Qel::Models::Model> T>
std::shared_ptr<T> Make() {
  return std::make_shared<T>();
}
template <std::derived_from<Qel::Models::Model> T>
std::shared_ptr<T> Make(ApiObject data) {
  auto model = std::make_shared<T>();
  model->Update(std::move(data));
  return model;
}

namespace Qel::Models {

// A record of named attributes, filled from payloads and read through typed properties with defaults.
//
//   class Seat : public Qel::Models::Model {
//    public:
//     int seat() const { return Val("seat", -1); }
//     std::string room() const { return Val("room", ""); }
//     std::shared_ptr<User> user() const { return Val("user", User::Empty()); }
//     const std::vector<int>& cards() const { return Get<std::vector<int>>("cards"); }
//     const List<std::shared_ptr<Boost>>& boosts() const { return Get<List<std::shared_ptr<Boost>>>("boosts"); }
//     void SetSeat(int value) { Set("seat", value); }
//
//     void Update(ApiObject data) override {
//       Nest<User>(data, "user");         // the payload becomes a model
//       NestAll<Boost>(data, "boosts");   // so does each payload of a list
//       Model::Update(std::move(data));
//     }
//   };
//   auto seat = Make<Seat>(payload);
//
// An update stores what the data holds and leaves all other attributes alone. `Update` gets a dictionary of its own,
// so changing it disturbs nobody who holds the payload too.
class Model : public Storable {
 public:
  Model() = default;
  Model(const Model&) = delete;
  Model& operator=(const Model&) = delete;

  virtual void Update(ApiObject data);
  virtual void Set(TextKey name, Value value) { values[name] = std::move(value); }
  virtual void Clear() { values.Clear(); }

  const Value& operator[](TextKey name) const { return values.Get(name); }  // null when absent
  // The attribute, or the default when it is absent or null. Throws when it holds another type than the default's.
  template <class T>
  T Val(TextKey name, T fallback) const {
    const Value& value = values.Get(name);
    if (value.IsNull()) return fallback;
    return Read<T>(name, value);
  }
  std::string Val(TextKey name, const char* fallback) const { return Val<std::string>(name, fallback); }
  // The stored data itself, without a copy; an empty T when it is absent or null.
  template <class T>
  const T& Get(TextKey name) const {
    static_assert(std::is_reference_v<decltype(Value().As<T>())>, "Numbers and models are read with Val.");
    static const T none{};
    const Value& value = values.Get(name);
    return value.IsNull() ? none : Read<T>(name, value);
  }

  bool ContainsKey(TextKey name) const { return values.ContainsKey(name); }  // also when it holds null
  List<std::string> attributes() const { return values.Keys(); }             // with those that hold null
  ApiObject ToDictionary() const;                                            // without those that hold null
  std::string ToString() const override;

 protected:
  template <class T>
  static void Nest(ApiObject& data, TextKey name) {
    if (Value* value = data.Find(name); value && !value->IsNull()) *value = ModelFrom<T>(*value);
  }
  template <class T>
  static void NestAll(ApiObject& data, TextKey name);

 private:
  // Something else than a payload makes a model with nothing but defaults; a model stays what it is.
  template <class T>
  static std::shared_ptr<T> ModelFrom(const Value& value) {
    if (auto model = value.If<std::shared_ptr<T>>()) return model;
    auto* payload = value.If<ApiObject>();
    return Make<T>(payload ? *payload : ApiObject());
  }
  template <class T>
  decltype(auto) Read(TextKey name, const Value& value) const {
    if (!value.Is<T>()) ThrowKind(name, value);
    return value.As<T>();
  }
  [[noreturn]] void ThrowKind(TextKey name, const Value& value) const;

  ApiObject values;
};

template <class T>
void Model::NestAll(ApiObject& data, TextKey name) {
  Value* value = data.Find(name);
  if (!value || value->IsNull() || value->Is<List<std::shared_ptr<T>>>()) return;
  List<std::shared_ptr<T>> models;
  if (auto* payloads = value->If<Remote::ApiCollection>()) {
    for (const Value& payload : *payloads)
      if (!payload.IsNull()) models.Add(ModelFrom<T>(payload));
  }
  *value = Value::Of(std::move(models));
}

}  // namespace Qel::Models
