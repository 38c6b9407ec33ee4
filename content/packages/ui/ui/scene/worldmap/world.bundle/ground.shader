// The world map's ground. Near the camera it draws sharp rivers, roads and terraces from the packer's fields; from far away it shows the
// painted picture. GlideGroundLodChange blends the grass from the first set of detail properties to the second.
shader    Map/Ground
queue     1000
depth     off
texture   _Soil      white
texture   _Fields    white
texture   _Painted   white
float     _Farness   0            // 1 shows only the painted picture
texture   _Layer01   white        // patches in the grass
texture   _NormalMap   white
texture   _NormalMap2  white
texture   _NormalMap3  white
float     _NormalScale   1
float     _NormalScale2  1
float     _NormalScale3  1
vector    _BaseMapTiling2  1 1
vector    _BaseMapTiling3  1 1
float     _LerpProgress  0
float     _LOD_LERP_ON   0

[vertex]
out vec3 world;
void main()
{
    world = WorldPosition();
    gl_Position = ToClip(world);
}

[fragment]
in vec3 world;
out vec4 color;

const vec2 MapSize = vec2(102, 48);

// 1 below the edge and 0 above it, smoothed over one pixel.
float Below(float value, float edge) { return clamp((edge - value) / max(fwidth(value), 1e-5) + 0.5, 0, 1); }

// The fields between the middles of four cells. The texture's own filter has so few steps that banks would look like stairs from near.
vec3 Fields(vec2 uv)
{
    ivec2 last = textureSize(_Fields, 0) - 1;
    vec2 place = clamp(uv * vec2(last + 1) - 0.5, vec2(0), vec2(last));
    ivec2 low = ivec2(place), high = min(low + 1, last);
    vec2 share = place - vec2(low);
    vec3 south = mix(texelFetch(_Fields, low, 0).rgb, texelFetch(_Fields, ivec2(high.x, low.y), 0).rgb, share.x);
    vec3 north = mix(texelFetch(_Fields, ivec2(low.x, high.y), 0).rgb, texelFetch(_Fields, high, 0).rgb, share.x);
    return mix(south, north, share.y);
}

// The factor by which patches and bumps brighten the grass.
float Detail(vec2 tiling, sampler2D bumps, vec2 bumpTiling, float height)
{
    float patches = texture(_Layer01, fract(world.xz * tiling * 0.3)).r;
    vec2 slope = texture(bumps, fract(world.xz * bumpTiling)).rg - 0.5;
    return 1 + 0.045 * (smoothstep(0.6, 0.62, patches) - smoothstep(0.38, 0.36, patches)) + 0.12 * height * (slope.x - slope.y);
}

vec3 Near(vec2 uv)
{
    vec3 fields = Fields(uv);
    float shore = fields.r * 8 - 4, road = fields.g * 4;             // distances in cells

    float detail = Detail(_Layer01_ST.xy, _NormalMap, _NormalMap_ST.xy, _NormalScale);
    if (_LOD_LERP_ON > 0) detail = mix(detail, Detail(_BaseMapTiling2.xy, _NormalMap2, _NormalMap2_ST.xy, _NormalScale2), _LerpProgress);
    vec3 land = texture(_Soil, uv).rgb * detail;
    land *= 1.08 - 0.04 * (Below(fields.b, 0.25) + Below(fields.b, 0.5));
    land = mix(land, vec3(0.9, 0.83, 0.64), Below(shore, 0.9));
    land = mix(land, mix(vec3(0.72, 0.62, 0.4), vec3(0.85, 0.73, 0.5), Below(road, 0.52)), Below(road, 0.66));

    float wave = sin(world.x * 9 + Turn(1.1) + sin(world.z * 11) * 1.5);
    vec3 water = mix(vec3(0.29, 0.64, 0.78), vec3(0.5, 0.8, 0.85), smoothstep(-2.2, 0.2, shore));
    water += 0.07 * Below(abs(shore + 1.3 + 0.25 * wave), 0.09);
    water = mix(vec3(0.95, 0.98, 1), water, Below(shore, -0.24 + 0.07 * wave));
    land = mix(land, water, Below(shore, 0));

    // Where a road meets water, it is a bridge.
    return mix(land, mix(vec3(0.48, 0.32, 0.21), vec3(0.76, 0.56, 0.35), Below(road, 0.6)), Below(road, 0.8) * Below(shore, 0.6));
}

void main()
{
    vec2 uv = world.xz / MapSize;
    vec3 land = _Farness < 1 ? Near(uv) : vec3(0);
    if (_Farness > 0) land = mix(land, texture(_Painted, uv).rgb, _Farness);
    color = vec4(Fogged(land, world), 1);
}
