// What stands on the map as a sprite. Four samples keep it calm when it is drawn much smaller than its picture.
shader    Map/Sprite
queue     3000
blend     alpha
depth     test
cull      none
texture   _MainTex   white
float     _Hop       0            // how high it hops as it walks, in world units

[vertex]
out vec2 uv;
out float haze;
void main()
{
    vec3 world = WorldPosition();
    world.y += _Hop * abs(sin(Turn(7) + world.x * 5));
    uv = Uv;
    haze = FogAt(world);
    gl_Position = ToClip(world);
}

[fragment]
in vec2 uv;
in float haze;
out vec4 color;

vec4 Weighted(vec2 at)
{
    vec4 texel = texture(_MainTex, at);
    return vec4(texel.rgb * texel.a, texel.a);
}

void main()
{
    // The samples stay within the rim that the atlas keeps around each picture.
    vec2 reach = min(fwidth(uv) * 0.3, 1.5 / vec2(textureSize(_MainTex, 0)));
    vec4 sum = Weighted(uv + reach) + Weighted(uv - reach) + Weighted(uv + reach * vec2(1, -1)) + Weighted(uv - reach * vec2(1, -1));
    color = vec4(mix(sum.rgb / max(sum.a, 1e-4), _FogColor.rgb, haze), sum.a / 4);
}
