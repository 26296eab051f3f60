/*
 * Ties the settings model to the device's preferences and fills it as soon as it is constructed.
 */
#include "core/models/AppSettings.h"

#include "engine/device/Preferences.h"
#include "engine/runtime/Runtime.h"

namespace Core::Models {

using Qel::ModelPersistence::ModelPersistence;

// The base model is already constructed when persistence receives it.
AppSettings::AppSettings()
    : persistence(Runtime::Current().System<Preferences>(), *this, "AppSettings", "singleton",
                  {{"locale", ModelPersistence::DumpType::String},
                   {"soundAmbient", ModelPersistence::DumpType::Bool},
                   {"soundEffect", ModelPersistence::DumpType::Bool}}) {
  persistence.Load();
}

}  // namespace Core::Models
