#include "engine/device/GlShaders.h"

namespace GlShaders {

std::string MeshDefines(const Material& material, const RenderQuality& quality) {
  std::string defines;
  const auto define = [&](const char* name) { defines += std::string("#define ") + name + "\n"; };
  if (quality.shadowMapSize > 0) define("SHADOWS");
  if (quality.softShadows) define("SOFT");
  if (quality.gloss) define("GLOSS");
  switch (material.shader) {
    case Shader::Textured:
      define("TEXTURED");
      break;
    case Shader::Glass:
      define("GLASS");
      break;
    case Shader::FlatShadowed:
      define("SHADOWED");
      [[fallthrough]];
    case Shader::Flat:
      define("FLAT");
      break;
    case Shader::Water:
      define("FLAT");
      define("WATER");
      break;
    case Shader::Toy:
    case Shader::Hole:
      break;
  }
  if (material.texture != TextureId::None && material.shader != Shader::Textured) define("PICTURED");
  return defines;
}

std::string MeshVertex() {
  return R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec2 uv;
layout(location = 4) in vec4 row0;
layout(location = 5) in vec4 row1;
layout(location = 6) in vec4 row2;
layout(location = 7) in vec4 tint;
uniform mat4 toClip, toShadow;
uniform vec4 textureArea, materialColour;
uniform vec3 toSun, sun, sky, ground;
out vec3 place;
out vec3 lit;
out vec3 facing;
out vec3 sunned;  // its colour where the sun reaches it ...
out vec3 shaded;  // ... on top of what it has in any case
out float sheen;  // gloss, or opacity
out vec2 at;
void main() {
  vec4 local = vec4(position, 1.);
  place = vec3(dot(row0, local), dot(row1, local), dot(row2, local));
  facing = normalize(vec3(dot(row0.xyz, normal), dot(row1.xyz, normal), dot(row2.xyz, normal)));
  vec3 c = colour.rgb * tint.rgb * materialColour.rgb;
  c *= c;
  sheen = colour.a * tint.a;
#ifdef FLAT
  sheen *= materialColour.a;
#ifdef SHADOWED
  sunned = c * sun * toSun.y;
  shaded = c * sky;
#else
  sunned = vec3(0.);
  shaded = c;
#endif
#else
  sunned = c * sun * max(dot(facing, toSun), 0.);
  shaded = c * mix(ground, sky, facing.y * .5 + .5);
#endif
  at = uv * textureArea.xy + textureArea.zw;
  // On the shadow map, a little off the surface so that it doesn't shade itself.
  lit = (toShadow * vec4(place + facing * .06, 1.)).xyz * .5 + vec3(.5, .5, .4994);
  gl_Position = toClip * vec4(place, 1.);
}
)";
}

std::string MeshFragment() {
  return R"(
in vec3 place;
in vec3 lit;
in vec3 facing;
in vec3 sunned;
in vec3 shaded;
in float sheen;
in vec2 at;
uniform vec3 eye, toSun, sun, fog;
uniform vec4 materialColour, veil;
uniform vec3 farColour;
uniform vec4 toRay;  // from a pixel's place to its ray: scale x, y and offset x, y
uniform highp sampler2DShadow shadowMap;
uniform sampler2D picture;
uniform float time;
out vec4 result;

float Shade() {
#ifdef SHADOWS
  if (any(greaterThan(abs(lit - .5), vec3(.498)))) return 1.;
#ifdef SOFT
  vec2 r = vec2(.9, -.5) / float(textureSize(shadowMap, 0).x);
  return .5 * (texture(shadowMap, lit + vec3(r, 0)) + texture(shadowMap, lit - vec3(r, 0)));
#else
  return textureLod(shadowMap, lit, 0.);
#endif
#else
  return 1.;
#endif
}

void main() {
  vec2 ray = gl_FragCoord.xy * toRay.xy + toRay.zw;
  float distance = sqrt(1. + dot(ray, ray)) / gl_FragCoord.w;
  float alpha = 1.;
  vec3 c = shaded;
#if !defined(FLAT) || defined(SHADOWED)
  float shadow = Shade();
  c += sunned * shadow;
#endif
#ifdef TEXTURED
  // Far cubes become their mean colour, so that patterns never flicker; their front sides stay as they are.
  float far = .9 * smoothstep(50., 115., distance) * step(.3, facing.y + abs(facing.x));
  // The left half is the top and repeats, the right half is the side: its places begin at 64.
  float side = step(64., at.x);
  vec2 within = clamp(fract(at), .008, .992);
  vec2 half_ = vec2(.5, 1.);
  vec3 texel = textureGrad(picture, (within + vec2(side, 0.)) * half_, dFdx(at) * half_, dFdy(at) * half_).rgb;
  texel = mix(texel, farColour, far);
  c *= texel * texel;
#endif
#ifdef FLAT
  alpha = sheen;
#endif
#ifdef PICTURED
  vec4 texel = texture(picture, at);
  c *= texel.rgb * texel.rgb;
  alpha *= texel.a;
#endif
#ifdef WATER
  vec2 w = place.xz;
  float wave = sin(w.x * .35 + sin(w.y * .22 + time * .5) * 1.7 + time * .35) * sin(w.y * .31 - time * .28);
  c = mix(c, vec3(1.), .07 * smoothstep(.72, .8, wave) * (1. - smoothstep(70., 150., distance)));
#endif
#ifndef FLAT
#ifdef GLOSS
  vec3 n = normalize(facing);
  vec3 v = normalize(eye - place);
  float glint = max(dot(n, normalize(v + toSun)), 0.);
  glint *= glint;
  glint *= glint;
  glint *= glint;  // the eighth power
  float eighth = glint;
  glint *= glint;
  glint *= glint;
  float rim = 1. - max(dot(n, v), 0.);
  c += sun * min(sheen, 1.) * (.7 * shadow * glint * eighth + .16 * rim * rim * rim);
#endif
#endif
  float clear = 90. + 2. * max(eye.y - 55., 0.);  // from high above all of the islands keeps its colours
  c = mix(c, fog, .85 * clamp((distance - clear) / 240., 0., 1.));
  c = min(c, .8) + .2 * (1. - exp(-max(c - .8, 0.) / .2));
  c = sqrt(c);
#ifdef GLASS
  c = mix(c, veil.rgb, veil.a);
  alpha = materialColour.a;
#endif
  result = vec4(c * alpha, alpha);
}
)";
}

std::string ShadowVertex() {
  return R"(
layout(location = 0) in vec3 position;
layout(location = 4) in vec4 row0;
layout(location = 5) in vec4 row1;
layout(location = 6) in vec4 row2;
uniform mat4 toClip;
void main() {
  vec4 local = vec4(position, 1.);
  gl_Position = toClip * vec4(dot(row0, local), dot(row1, local), dot(row2, local), 1.);
}
)";
}
std::string ShadowFragment() {
  return "void main() {}\n";
}

std::string SurfaceVertex() {
  return R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 shape;
layout(location = 3) in vec4 colour;
layout(location = 4) in vec4 outline;
uniform mat4 toClip;
out vec2 at;
out vec4 form;
out vec4 face;
out vec4 edge;
void main() {
  at = uv;
  form = shape;
  edge = outline;
#ifdef ARC
  // Where the arc's middle points, and how far it opens to both sides: a pixel then needs no angles.
  const float turn = 6.2831853;
  float middle = (shape.z + shape.w) * .5 * turn;
  form.zw = -vec2(sin(middle), cos(middle));
  float half_ = (shape.w - shape.z) * .5 * turn;
  edge = vec4(sin(half_), cos(half_), 0, 0);
#endif
  face = colour;
  gl_Position = toClip * vec4(position, 1.);
}
)";
}

std::string SurfaceFragment() {
  return R"(
in vec2 at;
in vec4 form;
in vec4 face;
in vec4 edge;
uniform highp sampler2DArray sprites;
uniform highp sampler2DArray letters;
uniform sampler2D picture;
uniform bool hasPicture;
out vec4 result;

vec4 Cover(vec4 colour, float share) { return vec4(colour.rgb, 1.) * colour.a * share; }

void main() {
#ifdef PICTURE
  vec4 sprite = hasPicture ? texture(picture, at) : texture(sprites, vec3(at, 0.));
  result = sprite * vec4(face.rgb * face.a, face.a);
#endif
#ifdef LETTER
  float field = texture(letters, vec3(at, form.x)).r;
  float fieldStep = max(fwidth(field), .004) * .7;
  float border = .5 - form.y;
  result = Cover(face, smoothstep(border - fieldStep, border + fieldStep, field));
#endif
#if defined(BOX) || defined(ARC)
  float unit = max(max(length(dFdx(at)), length(dFdy(at))), 1e-5);
#endif
#ifdef BOX
  vec2 q = abs(at) - form.xy + form.z;
  float outside = length(max(q, 0.)) + min(max(q.x, q.y), 0.) - form.z;
  float whole = clamp(.5 - outside / unit, 0., 1.);
  float inside = form.w > 0. ? clamp(.5 - (outside + form.w) / unit, 0., 1.) : 1.;
  result = mix(vec4(edge.rgb, 1.) * edge.a, vec4(face.rgb, 1.) * face.a, inside) * whole;
#endif
#ifdef ARC
  // Seen from the arc's middle both halves are the same; the ends are round.
  vec2 p = vec2(abs(at.x * form.w - at.y * form.z), dot(at, form.zw));
  bool between = edge.x * p.y >= edge.y * p.x;
  float outside = (between ? abs(length(p) - form.x) : length(p - form.x * edge.xy)) - form.y;
  result = Cover(face, clamp(.5 - outside / unit, 0., 1.));
#endif
}
)";
}

std::string ScreenVertex() {
  return R"(
out vec2 at;
void main() {
  at = vec2(gl_VertexID == 1 ? 2. : 0., gl_VertexID == 2 ? 2. : 0.);
  gl_Position = vec4(at * 2. - 1., 0., 1.);
}
)";
}

std::string CopyFragment() {
  return R"(
in vec2 at;
uniform sampler2D picture;
uniform float share;
out vec4 result;
void main() { result = vec4(texture(picture, at).rgb, 1.) * share; }
)";
}

std::string BlurFragment() {
  return R"(
in vec2 at;
uniform sampler2D picture;
out vec4 result;
void main() {
  vec2 texel = 1. / vec2(textureSize(picture, 0));
  vec3 sum = vec3(0.);
  float weights = 0.;
  for (int x = -2; x <= 2; ++x) {
    for (int y = -2; y <= 2; ++y) {
      float weight = exp(-float(x * x + y * y) * .25);
      sum += texture(picture, at + vec2(x, y) * texel).rgb * weight;
      weights += weight;
    }
  }
  result = vec4(sum / weights, 1.);
}
)";
}

}  // namespace GlShaders
