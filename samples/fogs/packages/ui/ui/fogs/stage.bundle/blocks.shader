// The block fog: it dissolves from the shapes before the last reveal to those of now. Explored cells show as dots.
shader    Fogs/Blocks
cull      none
texture   _MainTex          white
texture   _ExploredTex      white
texture   _ExploredOffset   white
float     _StartExploreTime -2        // a global time, so the material must not set it

[vertex]
out vec2 uv;
void main()
{
    uv = Uv;
    gl_Position = ToClip(WorldPosition());
}

[fragment]
in vec2 uv;
out vec4 color;

// How many cells a point lies from the fogged corner or edge of its block. The shape's edge is at 2.
float Depth(vec2 codes, vec2 inCell)
{
    int offset = int(codes.x * 255 + 0.5), type = int(codes.y * 255 + 0.5);
    vec2 from = min(abs(vec2(offset % 11, offset / 11) - 5 - inCell), 4);
    return type == 72 ? length(from) : type == 71 ? 4 - length(4 - from) : 0;
}

void main()
{
    vec2 cell = uv * 75;
    vec4 codes = texelFetch(_ExploredOffset, ivec2(cell) + ivec2(12, 24), 0);
    float depth = mix(Depth(codes.rg, fract(cell)), Depth(codes.ba, fract(cell)), clamp(_Time.x - _StartExploreTime, 0, 1));
    vec3 land = mix(vec3(0.81, 0.9, 0.94), texture(_MainTex, uv).rgb, smoothstep(1.8, 2.2, depth));
    float mark = (1 - texelFetch(_ExploredTex, ivec2(cell), 0).a) * step(length(fract(cell) - 0.5), 0.3);
    color = vec4(land * (1 - 0.2 * mark), 1);
}
