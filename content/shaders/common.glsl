// What every shader starts with: the corners of a mesh, and what the device tells about where it is drawn.

#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 tangent;
layout(location = 3) in vec4 colour;
layout(location = 4) in vec2 uv0;
layout(location = 5) in vec2 uv1;
layout(location = 6) in vec2 uv2;
layout(location = 7) in vec2 uv3;
#define passed out
#else
#define passed in
out vec4 result;
#endif

uniform mat4 _ObjectToWorld;    // none for small meshes: they come in the world's space already
uniform mat4 _View;             // the world as the camera stands to it
uniform mat4 _ViewProjection;
uniform vec4 _TargetSize;       // pixels painted, and one by them
uniform float _LeastCover;      // of a pixel by a shape that is to be seen there: half of it, where none is painted in parts

vec3 toWorld(vec3 point) { return (_ObjectToWorld * vec4(point, 1)).xyz; }

vec3 directionToWorld(vec3 direction) { return normalize(mat3(_ObjectToWorld) * direction); }

vec4 toScreen(vec3 world) { return _ViewProjection * vec4(world, 1); }
