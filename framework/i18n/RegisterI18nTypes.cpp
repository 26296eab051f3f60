/*
 * Gives four behaviour classes their names as strings through Class::Name, each the same as the
 * class's name in the code.
 */
#include "engine/scene/Class.h"
#include "framework/RegisterTypes.h"
#include "framework/i18n/behaviours/AbstractLocalize.h"
#include "framework/spare/RtlConverters.h"

using namespace Qel::I18n::Behaviours;

void RegisterI18nTypes() {
  Class::Name<RichTextLocalize>("RichTextLocalize");
  Class::Name<EngineUILocalize>("EngineUILocalize");
  Class::Name<RtlTextConverter>("RtlTextConverter");
  Class::Name<RtlLayoutConverter>("RtlLayoutConverter");
}
