// The fade of ScreenFadeController.
shader    ScreenDarken
texture   _MainTex     white
float     _StartTime   0
float     _Duration    1
float     _FadeIn      1

[blit]
void main()
{
    float done = _Duration > 0 ? clamp(Since(_StartTime) / _Duration, 0, 1) : 1;
    color = texture(_MainTex, uv);
    color.rgb *= mix(1 - done, done, _FadeIn);
}
