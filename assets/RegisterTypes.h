#pragma once

// Makes known what template files can name of `assets/`. Called after `RegisterFrameworkTypes`.
void RegisterAssetTypes();
