// What canvases show: pictures and texts, cut off where a mask ends.
shader    UI/Default
queue     3000
blend     alpha
depth     off
cull      none
color     _Color      1 1 1 1
texture   _MainTex    white
vector    _ClipRect   0 0 0 0     // in the world: least x and y, greatest x and y
keywords  _CLIPPED                // a mask lies above: looking at the rectangle costs every pixel

[vertex]
out vec4 tint;
out vec2 uv;
out vec2 place;

void main()
{
    vec3 world = WorldPosition();
    tint = Color * _Color;
    uv = Placed(Uv, _MainTex_ST);
    place = world.xy;
    gl_Position = ToClip(world);
}

[fragment]
in vec4 tint;
in vec2 uv;
in vec2 place;
out vec4 color;

void main()
{
#ifdef _CLIPPED
    if (any(lessThan(place, _ClipRect.xy)) || any(greaterThanEqual(place, _ClipRect.zw))) discard;
#endif
    color = texture(_MainTex, uv) * tint;
}
