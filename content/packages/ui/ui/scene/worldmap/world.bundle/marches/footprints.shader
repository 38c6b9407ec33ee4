// Footprints that walk along their sprite. A negative speed walks forwards.
shader    Map/Footprints
queue     2350
blend     alpha
depth     test
cull      none
texture   _MainTex   white
float     _Repeat    1
float     _Speed     -1
float     _FadeDir   -1           // 1 fades out towards the far end, 0 fades in from the near end, and -1 doesn't fade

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
    color = texture(_MainTex, vec2(fract(uv.x * _Repeat + Cycle(_Speed * 0.5)), uv.y));
    if (_FadeDir >= 0) color.a *= smoothstep(0, 0.4, mix(uv.x, 1 - uv.x, _FadeDir));
}
