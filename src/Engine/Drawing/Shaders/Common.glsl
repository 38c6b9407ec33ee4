// Declarations and helpers that are put before every shader's own code. Either VERTEX or FRAGMENT is defined.

uniform mat4 _World;             // object space to world space; vertices of sprites, particles and canvases are in world space already
uniform mat4 _ViewProjection;
uniform vec4 _CameraPosition;
uniform vec4 _Time;              // x: seconds since the scene was opened; y + 1024 z: the same, but still exact after weeks
uniform vec4 _LightDirection;    // the direction in which the light travels
uniform vec4 _LightColor;
uniform vec4 _FillDirection;
uniform vec4 _FillColor;
uniform vec4 _AmbientColor;
uniform vec4 _FogColor;          // w: 1 if there is fog
uniform vec4 _FogRange;          // x: start distance, y: 1 / (end - start), z: density, w: 0 linear, 1 exponential, 2 exponential squared

// Use Cycle, Turn and Since for whatever moves: _Time.x grows until it only changes in jerks.

// The whole stretches of 1024 seconds that have passed, as y, and the seconds since then. An older client, which gets these functions with
// a downloaded shader, sets _Time.x alone.
vec2 Stretches() { return _Time.yz == vec2(0) ? vec2(mod(_Time.x, 1024), floor(_Time.x / 1024)) : _Time.yz; }

// The place, from 0 to 1, in a motion that repeats this many times a second. Of each whole stretch, only the begun cycle counts.
float Cycle(float rate) { return fract(Stretches().x * rate + fract(1024 * rate) * Stretches().y); }

// The same as an angle, which grows by this many radians a second.
float Turn(float speed) { return 6.2831853 * Cycle(speed / 6.2831853); }

// The seconds since a moment of the last minutes, which is given in seconds since the scene was opened.
float Since(float start) { return mod(Stretches().x - mod(start, 1024) + 512, 1024) - 512; }

#ifdef VERTEX

layout(location = 0) in vec3 Position;
layout(location = 1) in vec3 Normal;
layout(location = 2) in vec4 Tangent;
layout(location = 3) in vec4 Color;
layout(location = 4) in vec2 Uv;
layout(location = 5) in vec2 Uv1;
layout(location = 6) in vec2 Uv2;
layout(location = 7) in vec2 Uv3;
layout(location = 8) in vec4 Joints;
layout(location = 9) in vec4 Weights;

#ifdef SKINNED
uniform sampler2D _Bones;        // three texels for each bone: the columns of its matrix into the world
uniform float _FirstBone;

mat4x3 ObjectToWorld()
{
    vec4 x = vec4(0), y = vec4(0), z = vec4(0);
    int width = textureSize(_Bones, 0).x;
    for (int i = 0; i < 4; i++)
    {
        int texel = (int(_FirstBone) + int(Joints[i])) * 3;
        ivec2 place = ivec2(texel % width, texel / width);
        x += Weights[i] * texelFetch(_Bones, place, 0);
        y += Weights[i] * texelFetch(_Bones, place + ivec2(1, 0), 0);
        z += Weights[i] * texelFetch(_Bones, place + ivec2(2, 0), 0);
    }
    return transpose(mat3x4(x, y, z));
}
#else
mat4x3 ObjectToWorld() { return mat4x3(_World); }
#endif

vec3 WorldPosition() { return ObjectToWorld() * vec4(Position, 1); }

// Stays perpendicular to the surface under non-uniform scale.
vec3 WorldNormal()
{
    mat4x3 m = ObjectToWorld();
    mat3 across = mat3(cross(m[1], m[2]), cross(m[2], m[0]), cross(m[0], m[1]));
    return normalize(across * Normal * sign(dot(m[0], across[0])));
}

vec4 ToClip(vec3 world) { return _ViewProjection * vec4(world, 1); }

#endif

// Whether a world position lies outside a rectangle, given as (min x, min y, max x, max y).
bool IsOutside(vec3 world, vec4 rect) { return any(lessThan(world.xy, rect.xy)) || any(greaterThanEqual(world.xy, rect.zw)); }

// The opacity at a world position inside a mask whose edges fade over these widths.
float EdgeFade(vec3 world, vec4 rect, vec2 softness)
{
    vec2 inside = min(world.xy - rect.xy, rect.zw - world.xy) + 1e-4;
    vec2 fade = min(inside / max(softness, 1e-5), 1);
    return fade.x * fade.y;
}

vec2 Placed(vec2 uv, vec4 placement) { return uv * placement.xy + placement.zw; }

// Moves a point towards the camera. It keeps its place in the picture, but wins the depth test against the ground that it lies on.
vec3 Nearer(vec3 world, float by) { return world + normalize(_CameraPosition.xyz - world) * by; }

// The share of fog in a point's colour.
float FogAt(vec3 world)
{
    float far = distance(world, _CameraPosition.xyz), depth = far * _FogRange.z;
    float fog = _FogRange.w == 0 ? clamp((far - _FogRange.x) * _FogRange.y, 0, 1) : 1 - exp(_FogRange.w == 1 ? -depth : -depth * depth);
    return fog * _FogColor.w;
}

vec3 Fogged(vec3 color, vec3 world) { return mix(color, _FogColor.rgb, FogAt(world)); }
