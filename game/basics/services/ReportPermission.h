#pragma once

/// Reports about the player leave the device only once it is known that they may: until then they wait.
struct ReportPermission {
  bool isGiven = false;
};
