#pragma once

// Makes known what template files can name of the assets. Called after `RegisterFrameworkTypes`.
void RegisterAssetTypes();
