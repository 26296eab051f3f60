#pragma once

#include "framework/remote/ApiObject.h"
#include "framework/remote/smartfox/schema/base/BasicSchema.h"

// Converts between the payloads of the program and the typed parameter objects of the realtime connection. The schema
// is the contract: only its keys pass, and only with its types. What doesn't fit is logged and thrown.
namespace Qel::Remote::Smartfox::ObjectConverter {

using Schema::Base::BasicSchema;

// A null text or array goes out as null; an object or list of another kind is left out.
ValueDictionary APItoSFS(const ApiObject& data, const BasicSchema& schema);
// A number, bool or object that is null counts as absent; null elements of a list are dropped.
ApiObject SFStoAPI(const ValueDictionary& parameters, const BasicSchema& schema);

}  // namespace Qel::Remote::Smartfox::ObjectConverter
