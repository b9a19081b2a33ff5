#pragma once
#include "engine/compose/Container.h"
#include "engine/content/ComponentTypes.h"
#include "engine/scene/Scene.h"

/// What the game is put together from. The order of the bindings is behaviour: services start, tick, pause and end by
/// it, and screens take their turns. A new service has its line at its place among the others of its group.

/// Services that live as long as the program.
void InstallProject(Container& container);

/// Services of the main scene, made anew for each level.
void InstallGame(Container& container, Scene& scene);

/// Components of the game that content files may name.
void AddGameComponents(ComponentTypes& types);
