#pragma once

// Registers all types that template files can name, of the shell and every layer below. Called at start; a second call
// does nothing.
void RegisterAllTypes();
