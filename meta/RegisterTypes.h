#pragma once

// The classes that templates name.
void RegisterMetaTypes();
