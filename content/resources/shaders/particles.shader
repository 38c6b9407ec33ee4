// Particles and flat effect shapes. With the keyword _ADDITIVE they add light; with _ROUND a quad is a soft dot and needs no picture.
shader    Effects/Particles
queue     3000
blend     premultiplied
depth     test
cull      none
color     _TintColor   1 1 1 1
texture   _MainTex     white
vector    _ClipRect            // effects in windows show only within these
vector    _Area
keywords  _ADDITIVE _ROUND _ClipRect? _Area?

[vertex]
out vec4 tint;
out vec2 uv;
out vec3 place;

void main()
{
    tint = Color * _TintColor;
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
    color = texture(_MainTex, Placed(uv, _MainTex_ST)) * tint;
#ifdef _ROUND
    color.a *= 1 - smoothstep(0.15, 0.5, distance(uv, vec2(0.5)));
#endif
    color.rgb *= color.a;
#ifdef _ADDITIVE
    color.a = 0;
#endif
}
