// One step of the blur behind windows: the mean of four diagonal samples.
shader    Screen/KawaseBlur
texture   _MainTex   white
float     _offset    1          // global, in pixels of the source

[blit]
void main()
{
    vec2 d = (_offset + 0.5) / textureSize(_MainTex, 0);
    color = (texture(_MainTex, uv + d) + texture(_MainTex, uv - d) + texture(_MainTex, uv + vec2(d.x, -d.y)) + texture(_MainTex, uv + vec2(-d.x, d.y))) / 4;
}
