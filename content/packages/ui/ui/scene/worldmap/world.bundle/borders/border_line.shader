// A border: a line of some pixels at any zoom, and a glow on the side of its territory. It is in an opaque queue, where draws are sorted by material.
shader    Map/BorderLine
queue     2200
blend     alpha
depth     test
cull      none
color     _Color   1 1 1 1
float     _Gap     0              // the share of the line that is left out between dashes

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
void main()
{
    float pixels = abs(uv.y - 0.5) / fwidth(uv.y);
    float line = clamp(2.6 - pixels, 0, 1) * step(_Gap, fract(uv.x / 0.3));
    float glow = uv.y < 0.5 ? uv.y * 0.85 : 0;
    color = vec4(_Color.rgb, max(line, glow) * _Color.a);
}
