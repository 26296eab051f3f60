/*
 * Turns a server reply into typed album models, and keeps the opened collections as one persisted
 * string.
 */
#include "collection/binder/Models.h"

#include "engine/device/Preferences.h"
#include "engine/runtime/Runtime.h"

namespace VirtualBinder::Models {

using Qel::ModelPersistence::ModelPersistence;

void BinderInfo::Update(ApiObject data) {
  // A part missing from the reply is set to null, so that nothing of the previous album stays
  // behind.
  for (const char* part : {"user_details", "rareness_overview", "pages", "directory"})
    if (!data.Has(part)) data[part] = Value();
  Nest<UserDetailsInfo>(data, "user_details");
  Nest<CardCategoryOverview>(data, "rareness_overview");
  NestAll<BinderPage>(data, "pages");
  NestAll<DirectoryEntry>(data, "directory");
  // Comes last: the nested models must already be in data, which is moved away here.
  EventModel::Update(std::move(data));
}

SelectedCollections::SelectedCollections()
    : persistence(Runtime::Current().System<Preferences>(), *this, "SelectedCollections", "singleton",
                  {{"selected_collections", ModelPersistence::DumpType::String}}) {
  persistence.Load();
}

bool SelectedCollections::WasSelected(const std::string& collection) const {
  // The brackets make whole names match: "<gold>" isn't found in "<golden>".
  return selected_collections().find("<" + collection + ">") != std::string::npos;
}

bool SelectedCollections::SetSelected(const std::string& collection) {
  if (WasSelected(collection)) return false;
  Set("selected_collections", selected_collections() + "<" + collection + ">");
  persistence.Save();
  return true;
}

}  // namespace VirtualBinder::Models
