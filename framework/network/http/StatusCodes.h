#pragma once

namespace Qel::Network::Http::StatusCodes {

// The standard text of an HTTP status, "Unknown" for a code that has none.
const char* MessageFromCode(int code);

}  // namespace Qel::Network::Http::StatusCodes
