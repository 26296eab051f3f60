#pragma once

// Makes known what template files can name of the cards. Called after `RegisterCoreTypes`.
void RegisterCardTypes();
