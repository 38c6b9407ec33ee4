// The town's ground: grass, roads, shores, and water with its rim. _Fields holds the shares of water (red) and road (green) and the grass's
// lightness (blue); see GroundPicture in the packer. Edges are cut from these smooth fields, so they are sharp at every zoom.
shader    City/Ground
texture   _Fields      white
vector    _Area        -30.5 -30.5 100 100        // where the picture lies in the world: x, z, width, depth
color     _Grass       0.498 0.69 0.412 1
color     _GrassDark   0.435 0.625 0.353 1
color     _GrassLight  0.561 0.737 0.443 1
color     _Earth       0.851 0.729 0.51 1
color     _EarthDark   0.757 0.62 0.4 1
color     _Sand        0.902 0.827 0.639 1
color     _Shallows    0.525 0.816 0.855 1
color     _Water       0.29 0.639 0.78 1
color     _Foam        0.96 0.99 1 1
include   Surface

[vertex]
out vec2 place;
out vec3 light;

void main()
{
    vec3 world = WorldPosition();
    place = world.xz;
    light = Shaded(vec3(1), vec3(0, 1, 0), world, 0);
    gl_Position = ToClip(world);
}

[fragment]
in vec2 place;
in vec3 light;
out vec4 color;

// 0 below the edge and 1 above it, blended over one pixel.
float Over(float edge, float value, float pixel) { return clamp((value - edge) / pixel + 0.5, 0, 1); }

// Like a sine with the period 1, but cheaper.
float Wave(float x)
{
    float t = abs(fract(x) * 2 - 1);
    return t * t * (6 - 4 * t) - 1;
}

void main()
{
    vec3 fields = texture(_Fields, (place - _Area.xy) / _Area.zw).rgb;
    vec3 pixel = fwidth(fields) + 0.002;
    vec3 paint = mix(_GrassDark.rgb, _Grass.rgb, Over(0.38, fields.b, pixel.b));
    paint = mix(paint, _GrassLight.rgb, Over(0.63, fields.b, pixel.b)) * (0.95 + 0.1 * fields.b);
    paint = mix(paint, _GrassDark.rgb, 0.5 * Over(0.27, fields.g, pixel.g));
    paint = mix(paint, _Sand.rgb, Over(0.24, fields.r, pixel.r));
    paint = mix(paint, mix(_EarthDark.rgb, _Earth.rgb, Over(0.6, fields.g, pixel.g)) * (0.96 + 0.08 * fields.b), Over(0.42, fields.g, pixel.g));
    if (fields.r > 0.35)
    {
        float lap = 0.02 * Wave(place.x * 0.21 + place.y * 0.27 + Cycle(0.16));
        vec3 water = mix(_Shallows.rgb, _Water.rgb, smoothstep(0.55, 0.95, fields.r));
        float band = place.y * 1.1 - place.x * 0.3 + lap * 4;
        float glint = Wave(band) * Wave(place.x * 0.2 - Cycle(0.07) + floor(band + 0.25) * 0.37);
        float foam = 1 - Over(0.55 + lap, fields.r, pixel.r);
        foam += 0.35 * (Over(0.66 - lap, fields.r, pixel.r) - Over(0.685 - lap, fields.r, pixel.r));
        foam += 0.3 * smoothstep(0.86, 0.93, glint) * step(0, Wave(band)) * smoothstep(0.75, 0.85, fields.r);
        paint = mix(paint * (1 - 0.1 * smoothstep(0.36, 0.5, fields.r)), mix(water, _Foam.rgb, foam), Over(0.49, fields.r, pixel.r));
    }
    color = vec4(paint * light, 1);
}
