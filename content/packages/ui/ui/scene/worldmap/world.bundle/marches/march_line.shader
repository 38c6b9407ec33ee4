// A march's way: a ribbon with a light rim, on which arrowheads run to its end. u is the distance in world units.
shader    Map/MarchLine
queue     2300
blend     alpha
depth     test
cull      none
texture   _MainTex   white        // only its offset is read, which the path line scrolls
float     _MarchArrows  1         // global: 0 while footprints show the direction

[vertex]
out vec4 tint;
out vec2 uv;
void main()
{
    tint = Color;
    uv = vec2(Uv.x + _MainTex_ST.z, Uv.y);
    gl_Position = ToClip(WorldPosition());
}

[fragment]
in vec4 tint;
in vec2 uv;
out vec4 color;
void main()
{
    float across = abs(uv.y - 0.5) * 2, pixel = fwidth(across);
    float arrow = smoothstep(0.17, 0.12, abs(fract(uv.x * 7 + across * 0.25) - 0.5)) * _MarchArrows;
    color = vec4(mix(tint.rgb, vec3(1), 0.85 * max(arrow, smoothstep(0.8 - pixel, 0.8, across) * 0.6)), tint.a * 0.9 * clamp((1 - across) / pixel, 0, 1));
}
