#pragma once

#include "base/Value.h"

namespace Qel::Remote {

// The payload of every message, in both directions: a dictionary in the order of its keys. Readers treat a key that
// holds null as absent; `Has` is the test.
//
//   ApiObject data{{"uid", lineup->uid()}, {"cards", cards}};
//   if (auto* cups = data.Get("cups").If<ApiCollection>()) …
using ApiObject = ValueDictionary;

// A list of payloads inside a payload. Each entry is read with `As<ApiObject>()`.
using ApiCollection = ValueList;

}  // namespace Qel::Remote

using Qel::Remote::ApiObject;
