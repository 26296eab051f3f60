#pragma once

// Lists what templates name of this folder. The framework's types come first.
void RegisterAssetTypes();
