// The GPU blur of OutBlurTex: across, then upwards. The radius is in pixels.
shader    Screen/MaskBlur
texture   _MainTex      white
float     _BlurRadius   1

[blit]
void main()
{
    vec2 d = vec2(_BlurRadius / textureSize(_MainTex, 0).x, 0);
    color = (texture(_MainTex, uv - d) + 2 * texture(_MainTex, uv) + texture(_MainTex, uv + d)) / 4;
}

[blit]
void main()
{
    vec2 d = vec2(0, _BlurRadius / textureSize(_MainTex, 0).y);
    color = (texture(_MainTex, uv - d) + 2 * texture(_MainTex, uv) + texture(_MainTex, uv + d)) / 4;
}
