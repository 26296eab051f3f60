/*
 * Reads typed values out of a player's request and sends the answer back to him. The getters rely
 * on Read, which refuses a value of the wrong type, so handlers can use the results without type
 * checks of their own. GameServer::RunCommand turns such a refusal into the answer.
 */
#include "backend/Call.h"

#include <cmath>

namespace Backend {

namespace {

template <class T>
T Read(const Value& value, std::string_view key) {
  if (!value.Is<T>()) Refuse("server.bad_request", std::string(key));
  return value.As<T>();
}

template <class T>
std::vector<T> ReadAll(const Value& value, std::string_view key) {
  std::vector<T> items;
  // Only the list itself may be null. Its entries go through Read, which refuses a null there.
  if (value.IsNull()) return items;
  for (const Value& item : Read<ValueList>(value, key)) items.push_back(Read<T>(item, key));
  return items;
}

}  // namespace

int Call::Int(std::string_view key) const { return Read<int>(request.Get(key), key); }

std::string Call::Text(std::string_view key) const { return Read<std::string>(request.Get(key), key); }

bool Call::Flag(std::string_view key) const { return request.Has(key) && Read<bool>(request.Get(key), key); }

std::vector<int> Call::Ints(std::string_view key) const {
  // A request can hold the numbers as a ready vector, which isn't a ValueList and would be refused
  // below.
  const auto* array = request.Get(key).If<std::vector<int>>();
  return array ? *array : ReadAll<int>(request.Get(key), key);
}

std::vector<ValueDictionary> Call::Objects(std::string_view key) const {
  return ReadAll<ValueDictionary>(request.Get(key), key);
}

void Call::Answer(ValueDictionary answer) const {
  if (request.Get("scope").Is<std::string>() && !answer.Has("scope")) answer["scope"] = request.Get("scope");
  player.Push(command, std::move(answer));
}

ValueDictionary CountdownOf(double seconds, double secondsLeft, bool isPaused) {
  // Rounds to the nearest millisecond, so 1.2346 seconds become 1235. An int has room for about 24
  // days.
  const auto milliseconds = [](double span) { return static_cast<int>(std::lround(1000 * span)); };
  return {{"total", milliseconds(seconds)}, {"left", milliseconds(secondsLeft)}, {"paused", isPaused}};
}

}  // namespace Backend
