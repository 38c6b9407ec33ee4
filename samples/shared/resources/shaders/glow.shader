// A soft round spot of light, for sparks.
shader    Effects/Glow
queue     3000
blend     add
depth     test
cull      none
color     _Color     1 1 1 1

[vertex]
out vec4 tint;
out vec2 place;

void main()
{
    tint = Color * _Color;
    place = Uv * 2 - 1;
    gl_Position = ToClip(WorldPosition());
}

[fragment]
in vec4 tint;
in vec2 place;
out vec4 color;

void main()
{
    float strength = max(0, 1 - length(place));
    color = vec4(tint.rgb, tint.a * strength);
}
