// The editors' coloured tiles, over whatever lies beneath. Every tile has a thin rim, so that an empty grid shows too.
shader    Tools/Tiles
queue     3000
blend     alpha
depth     off
cull      none
float     _Opacity   1

[vertex]
out vec4 tint;
out float outwards;       // 0 in a tile's middle, 1 on its rim

void main()
{
    tint = Color;
    outwards = Uv.x;
    gl_Position = ToClip(WorldPosition());
}

[fragment]
in vec4 tint;
in float outwards;
out vec4 color;

void main()
{
    float pixel = fwidth(outwards);
    float rim = 0.4 * (1 - smoothstep(0.2, 1.0, (1 - outwards) / pixel)) * (1 - smoothstep(0.05, 0.45, pixel));
    float fill = tint.a * _Opacity * (1 - rim);
    color = vec4(tint.rgb * fill / max(fill + rim, 1e-4), fill + rim);
}
