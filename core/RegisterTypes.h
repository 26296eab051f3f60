#pragma once

// Makes known what template files can name of the core. Called at start; a second call does nothing.
void RegisterCoreTypes();
