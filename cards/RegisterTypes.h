#pragma once

// Lists what templates name of this folder. The core's types come first.
void RegisterCardTypes();
