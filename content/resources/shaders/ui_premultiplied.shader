// Shows a picture that a camera has drawn. Its colours are already multiplied by their alpha.
shader    UI/Premultiplied
queue     3000
blend     premultiplied
depth     off
cull      none
texture   _MainTex    white
vector    _ClipRect               // set below a mask
vector    _ClipSoftness           // the width of the mask's fading edges, in world x and y
keywords  _ClipRect?

[vertex]
out vec4 tint;
out vec2 uv;
out vec3 place;

void main()
{
    place = WorldPosition();
    tint = vec4(Color.rgb * Color.a, Color.a);
    uv = Uv;
    gl_Position = ToClip(place);
}

[fragment]
in vec4 tint;
in vec2 uv;
in vec3 place;
out vec4 color;

void main()
{
    color = tint * texture(_MainTex, uv);
#ifdef HAS_ClipRect
    if (IsOutside(place, _ClipRect)) discard;
    color *= EdgeFade(place, _ClipRect, _ClipSoftness.xy);
#endif
}
