#pragma once

// Makes all that template files can name of the framework known. Called at start after `RegisterEngineTypes`; a second
// call does nothing.
void RegisterFrameworkTypes();
