shader    Sprites/Default
queue     3000
blend     alpha
depth     test
cull      none
color     _Color     1 1 1 1
texture   _MainTex   white
vector    _ClipRect          // these two rectangles clip effects inside windows
vector    _Area
keywords  _ClipRect? _Area?

[vertex]
out vec4 tint;
out vec2 uv;
out vec3 place;

void main()
{
    tint = Color * _Color;
    uv = Uv;
    place = WorldPosition();
    gl_Position = ToClip(place);
}

[fragment]
in vec4 tint;
in vec2 uv;
in vec3 place;
out vec4 color;

void main()
{
#ifdef HAS_ClipRect
    if (IsOutside(place, _ClipRect)) discard;
#endif
#ifdef HAS_Area
    if (IsOutside(place, _Area)) discard;
#endif
    color = texture(_MainTex, uv) * tint;
}
