#pragma once

/// How high the camera stands.
enum class CameraViewType { Close = -1, Classic = 0, Medium = 1, Overview = 2 };
