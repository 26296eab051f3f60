#pragma once

// Makes what this folder adds to template files known. Called at start; a second call does nothing.
void RegisterAccountTypes();
