// The default shader of canvases: pictures and texts, clipped to a mask.
shader    UI/Default
queue     3000
blend     alpha
depth     off
cull      none
color     _Color      1 1 1 1
texture   _MainTex    white
texture   _GlyphTex   white       // the glyph atlas, a global value; lets texts share a batch with pictures
vector    _ClipRect               // set below a mask
vector    _ClipSoftness           // the width of the mask's fading edges, in world x and y
keywords  _ClipRect?

[vertex]
out vec4 tint;
out vec2 uv;
out vec3 place;
flat out float source;

void main()
{
    place = WorldPosition();
    tint = Color * _Color;
    uv = Placed(Uv, _MainTex_ST);
    source = Uv1.x;
    gl_Position = ToClip(place);
}

[fragment]
in vec4 tint;
in vec2 uv;
in vec3 place;
flat in float source;             // from CanvasBatcher: -2 is plain white, -1 the glyph atlas, all else the main texture
out vec4 color;

void main()
{
    color = tint;
#ifdef HAS_ClipRect
    if (IsOutside(place, _ClipRect)) discard;
    color.a *= EdgeFade(place, _ClipRect, _ClipSoftness.xy);
#endif
    if (source == -1) color *= texture(_GlyphTex, uv);
    else if (source != -2) color *= texture(_MainTex, uv);
}
