#pragma once
#include <stop_token>
#include <string>

/// What Device::ReadAddress promises. Whoever is asked to stop does so within a second.
std::string ReadWeb(const std::string& address, std::stop_token stop);
