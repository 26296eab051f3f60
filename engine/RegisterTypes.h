#pragma once

// Registers everything that template files can name: elements, their settings, mappings and kinds of assets. Called at
// start, before the first template is opened; a second call does nothing.
void RegisterEngineTypes();

// Each folder of the engine lists its own types.
void RegisterTemplateTypes();
void RegisterDeviceTypes();
void RegisterRenderTypes();
void RegisterUiTypes();
void RegisterAnimationTypes();
