#pragma once

#include <string>

// Writes a picture of each card widget into the folder. They stand over the home screen of a game of their own.
void ShowCardWidgets(const std::string& folder, int width, int height, const std::string& language);
