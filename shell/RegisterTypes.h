#pragma once

// Makes all that template files can name known, of the shell and of every layer below. Called at start; a second call
// does nothing.
void RegisterAllTypes();
