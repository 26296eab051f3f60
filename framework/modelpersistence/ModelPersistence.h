#pragma once

#include <string>

#include "engine/device/KeyValueStore.h"
#include "framework/models/Model.h"

namespace Qel::ModelPersistence {

// Keeps chosen attributes of one model over restarts of the program, each under a key of its own:
//
//   ModelPersistence persistence{preferences, *this, "AppSettings", "singleton",
//                                {{"locale", DumpType::String}, {"soundEffect", DumpType::Bool}}};
//
// The class name and the uid are part of the keys. Secrets belong into the protected store.
class ModelPersistence {
 public:
  enum class DumpType { String, Integer, Float, Bool };
  using Mapping = Dictionary<std::string, DumpType>;

  ModelPersistence(KeyValueStore& store, Models::Model& target, std::string className, std::string uid,
                   Mapping mapping);

  // Updates the model once with what the store holds; an attribute that it lacks stays as it is.
  void Load();
  // Stores each attribute, and deletes those that are null. Throws when one that is mapped as a number or bool holds
  // something else.
  void Save();
  void Delete();
  void Delete(const std::string& attributeName);
  std::string KeyFor(const std::string& attributeName) const;

 private:
  KeyValueStore& store;
  Models::Model& target;
  const std::string keyStart;
  const Mapping mapping;
};

}  // namespace Qel::ModelPersistence
