// The strip of a route, whose texture repeats along it. It lies just above the ground, and is drawn slightly nearer to the camera so that it doesn't flicker.
shader    Effects/PathLine
queue     3000
blend     alpha
depth     test
cull      none
color     _Color     1 1 1 1
texture   _MainTex   white

[vertex]
out vec4 tint;
out vec2 uv;

void main()
{
    tint = Color * _Color;
    uv = Placed(Uv, _MainTex_ST);
    gl_Position = ToClip(Nearer(WorldPosition(), 0.1));
}

[fragment]
in vec4 tint;
in vec2 uv;
out vec4 color;
void main() { color = textureLod(_MainTex, vec2(fract(uv.x), uv.y), 0) * tint; }
