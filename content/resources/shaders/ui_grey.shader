// Draws a picture of the canvas without its colours, as disabled controls look.
shader    UI/Grey
queue     3000
blend     alpha
depth     off
cull      none
color     _Color      1 1 1 1
texture   _MainTex    white
vector    _ClipRect               // set below a mask
keywords  _ClipRect?

[vertex]
out vec4 tint;
out vec2 uv;
out vec3 place;

void main()
{
    place = WorldPosition();
    tint = Color * _Color;
    uv = Placed(Uv, _MainTex_ST);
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
    vec4 colored = tint * texture(_MainTex, uv);
    color = vec4(vec3(dot(colored.rgb, vec3(0.299, 0.587, 0.114))), colored.a);
}
