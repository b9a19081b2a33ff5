#pragma once
#include <string>

/// A text in capital letters, where its script has any.
std::string InCapitals(const std::string& text);
