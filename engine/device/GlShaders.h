#pragma once
#include <string>

#include "engine/device/GlRenderer.h"

/// The programs of the renderer, in OpenGL ES 3.0. Colours are squared when they enter and the result is rooted, so
/// light adds up as it should.
namespace GlShaders {

/// What stands before the source of a material's program: "TEXTURED", "FLAT" ...
std::string MeshDefines(const Material& material, const RenderQuality& quality);
/// Light is worked out at the corners; a pixel adds shadow, texture, gloss and fog.
std::string MeshVertex();
std::string MeshFragment();
std::string ShadowVertex();
std::string ShadowFragment();
std::string SurfaceVertex();  // one program for each kind: "PICTURE", "LETTER", "BOX" or "ARC"
std::string SurfaceFragment();
std::string ScreenVertex();  // a triangle over the whole screen
std::string CopyFragment();  // a picture as it is
std::string BlurFragment();

}  // namespace GlShaders
