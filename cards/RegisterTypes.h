#pragma once

// Makes known what template files can name of `cards/`. Called after `RegisterCoreTypes`.
void RegisterCardTypes();
