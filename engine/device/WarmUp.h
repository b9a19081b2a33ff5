#pragma once
#include "engine/view/Renderer.h"

/// Draws with every program of the renderer, too small to be seen: onto a texture, and onto the screen with and without
/// a blur.
void DrawWithAllPrograms(Renderer& renderer);
