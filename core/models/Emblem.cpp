/*
 * Turns emblem data into one option per layer, and back again. Comparing and writing read the
 * layers map rather than the attributes, so options that EditableEmblem puts straight into the map
 * count too.
 */
#include "core/models/Emblem.h"

#include "base/Log.h"

namespace Core::Models {

using Qel::Remote::ApiCollection;

bool EmblemOptionInfo::Equals(const EmblemOptionInfo* other) const {
  if (!other || uid() != other->uid() || url() != other->url()) return false;
  return HasUrl() || colors() == other->colors();
}

ApiObject EmblemOptionInfo::ToApi() const {
  if (HasUrl()) return {{"uid", uid()}, {"url", url()}};
  return {{"uid", uid()}, {"colors", colors()}};
}

const std::shared_ptr<Emblem>& Emblem::Empty() {
  static const auto empty = Make<Emblem>();
  return empty;
}

void Emblem::Update(ApiObject data) {
  // The map is rebuilt from nothing, so an update without layers leaves the emblem empty.
  layers.Clear();
  if (auto* list = data.Get("layers").If<ApiCollection>()) {
    for (const Value& layer : *list) {
      auto* fields = layer.If<ApiObject>();
      auto* uid = fields ? fields->Get("uid").If<std::string>() : nullptr;
      if (!uid) {
        Log::Warning("An emblem's layer without \"uid\" is left out.");
        continue;
      }
      auto* option = fields->Get("option").If<ApiObject>();
      layers[*uid] = Make<EmblemOptionInfo>(option ? *option : ApiObject());
    }
  }
  // Moves data away, so the layers have to be read before this.
  Model::Update(std::move(data));
}

bool Emblem::Equals(const Emblem* other) const {
  if (!other) return false;
  // Two missing options are equal; a missing one and a present one are not.
  for (const auto uid : EmblemLayerUid::All) {
    const auto mine = GetOptionForLayer(uid), theirs = other->GetOptionForLayer(uid);
    if (mine ? !mine->Equals(theirs.get()) : theirs != nullptr) return false;
  }
  return true;
}

ApiObject Emblem::ToApi() const {
  ApiCollection list;
  // Walking the fixed list gives the same order each time, whatever order the options were set in.
  for (const auto uid : EmblemLayerUid::All) {
    if (const auto option = GetOptionForLayer(uid))
      list.Add(ApiObject{{"uid", uid}, {"option", option->ToApi()}});
  }
  return {{"layers", std::move(list)}};
}

}  // namespace Core::Models
