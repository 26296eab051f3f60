/*
 * Keeps the offered add-ons as a list of models searched by type, beside the plain values of the
 * offer. Each update rebuilds the list from the raw data before the base class takes that data
 * over.
 */
#include "match/models/PickAoD.h"

namespace Match::Models {

void Additionals::Fill(const Qel::Remote::ApiCollection& list) {
  for (const Value& item : list) Items.Add(Make<Additional>(item.As<ApiObject>()));
}

std::shared_ptr<Additional> Additionals::GetAdditionalForType(std::string_view type) const {
  return Items.Find([&](const auto& additional) { return additional->IsType(type); });
}

std::shared_ptr<Additional> Additionals::EnsureAdditionalForType(const std::string& type) {
  if (const auto additional = GetAdditionalForType(type)) return additional;
  Items.Add(Make<Additional>({{"type", type}}));
  return Items.Last();
}

bool Additionals::RemoveAdditionalForType(std::string_view type) {
  const auto additional = GetAdditionalForType(type);
  return additional && Items.Remove(additional);
}

void PickAoDInfo::Update(ApiObject data) {
  // Fill only appends, so without this the former offer's add-ons would stay.
  additionals.Clear();
  if (const auto* offered = data.Get("additionals").If<Qel::Remote::ApiCollection>())
    additionals.Fill(*offered);
  // Last, because `offered` points into `data`, which is moved away here.
  Model::Update(std::move(data));
}

void PickAoDInfo::Clear() {
  additionals.Clear();
  Model::Clear();
}

}  // namespace Match::Models
