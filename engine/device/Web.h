#pragma once
#include <string>

/// What Device::ReadAddress promises.
std::string ReadWeb(const std::string& address);
