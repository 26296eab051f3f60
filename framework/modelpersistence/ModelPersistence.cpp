/*
 * Copies the mapped attributes between a model and a key-value store, one entry for each
 * attribute. Load and Save walk the same mapping, whose type picks the getter or setter; a Bool
 * travels as the integer 1 or 0. Store and model are held by reference and must outlive this
 * object.
 */
#include "framework/modelpersistence/ModelPersistence.h"

namespace Qel::ModelPersistence {

// The header's example gives "ModelPersistence.2019.AppSettings.singleton.locale" for "locale". A
// change to any part of the key puts values stored before out of reach.
ModelPersistence::ModelPersistence(KeyValueStore& store, Models::Model& target, std::string className,
                                   std::string uid, Mapping mapping)
    : store(store),
      target(target),
      keyStart("ModelPersistence.2019." + className + "." + uid + "."),
      mapping(std::move(mapping)) {}

std::string ModelPersistence::KeyFor(const std::string& attributeName) const {
  return keyStart + attributeName;
}

void ModelPersistence::Load() {
  ApiObject data;
  for (auto& [name, type] : mapping) {
    const std::string key = KeyFor(name);
    if (!store.Has(key)) continue;
    switch (type) {
      case DumpType::String:
        data[name] = store.GetString(key);
        break;
      case DumpType::Integer:
        data[name] = store.GetInt(key);
        break;
      case DumpType::Float:
        data[name] = store.GetFloat(key);
        break;
      case DumpType::Bool:
        // Any stored number other than 1 reads as false.
        data[name] = store.GetInt(key) == 1;
        break;
    }
  }
  if (!data.IsEmpty()) target.Update(std::move(data));
}

void ModelPersistence::Save() {
  for (auto& [name, type] : mapping) {
    const std::string key = KeyFor(name);
    const Value& value = target[name];
    // Without the deletion, the next Load would bring the old value back.
    if (value.IsNull()) {
      store.Delete(key);
      continue;
    }
    switch (type) {
      case DumpType::String:
        store.SetString(key, value.ToString());
        break;
      case DumpType::Integer:
        store.SetInt(key, value.As<int>());
        break;
      case DumpType::Float:
        store.SetFloat(key, value.As<float>());
        break;
      case DumpType::Bool:
        store.SetInt(key, value.As<bool>() ? 1 : 0);
        break;
    }
  }
}

void ModelPersistence::Delete() {
  for (auto& [name, type] : mapping) store.Delete(KeyFor(name));
}

// A name outside the mapping does nothing, so only entries that this object manages can be
// removed.
void ModelPersistence::Delete(const std::string& attributeName) {
  if (mapping.ContainsKey(attributeName)) store.Delete(KeyFor(attributeName));
}

}  // namespace Qel::ModelPersistence
