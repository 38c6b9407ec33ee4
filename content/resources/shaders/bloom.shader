// The passes of BloomFeature: down, up, bright parts, and the sum.
shader    Screen/Bloom
texture   _MainTex     white
texture   _BloomTex    clear
float     _BlurOffset  0.5
float     _Threshold   0.8
float     _Intensity   0.5

[blit]
void main()
{
    vec2 d = (0.5 + _BlurOffset) / textureSize(_MainTex, 0);
    color = (4 * texture(_MainTex, uv) + texture(_MainTex, uv + d) + texture(_MainTex, uv - d)
        + texture(_MainTex, uv + vec2(d.x, -d.y)) + texture(_MainTex, uv + vec2(-d.x, d.y))) / 8;
}

[blit]
void main()
{
    vec2 d = _BlurOffset / textureSize(_MainTex, 0);
    color = (texture(_MainTex, uv + vec2(d.x, 0)) + texture(_MainTex, uv - vec2(d.x, 0)) + texture(_MainTex, uv + vec2(0, d.y)) + texture(_MainTex, uv - vec2(0, d.y))) / 4;
}

[blit]
void main()
{
    // Fire, gold and magic glow. Skin doesn't, nor does white, or clouds would lose their shape, and what stands before them its colours.
    vec3 picture = texture(_MainTex, uv).rgb;
    float light = max(picture.r, picture.g);
    float saturation = 1 - min(min(picture.r, picture.g), picture.b) / max(light, 0.001);
    color = vec4(picture * smoothstep(_Threshold, 1.0, light) * smoothstep(0.45, 0.75, saturation), 1);
}

[blit]
void main()
{
    // A screen blend, so that bright things glow and don't burn out.
    color = texture(_MainTex, uv);
    color.rgb += (1 - color.rgb) * min(texture(_BloomTex, uv).rgb * _Intensity, 1);
}
