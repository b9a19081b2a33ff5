#pragma once
#include <string>

#include "program/Program.h"

/// Shows one template alone on a plain ground: a screen fills the canvas, a thing of the world stands before the
/// camera. Call it when the main scene stands.
void ShowTemplate(Program& program, const std::string& name);

/// A sheet of the longest labels of the current language in the styles of the interface.
void ShowTexts(Program& program);

/// A sheet of all bodies, arches and pipes of the vehicle, in the order in which saves know them.
void ShowBodies(Program& program);

/// A sheet of all hats, heads, clothes and outfits of the player's figure, in the same order.
void ShowCharacters(Program& program);
