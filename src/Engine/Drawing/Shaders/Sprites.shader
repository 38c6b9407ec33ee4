shader    Sprites/Default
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
    uv = Uv;
    gl_Position = ToClip(WorldPosition());
}

[fragment]
in vec4 tint;
in vec2 uv;
out vec4 color;

void main()
{
    color = texture(_MainTex, uv) * tint;
}
