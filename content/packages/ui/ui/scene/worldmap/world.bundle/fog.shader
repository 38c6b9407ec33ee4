// Drifting clouds over unexplored land, and all round the map. A mask of one half means fully fogged.
shader    Map/Fog
queue     3100
blend     alpha
depth     off
texture   _MaskTex    white
texture   _FlashTex1  clear       // the twinkles
texture   _Clouds     white       // red: height, green: sun
color     _Lit    0.99 0.99 0.98 1
color     _Shade  0.76 0.85 0.92 1

[vertex]
out vec3 world;
void main()
{
    world = WorldPosition();
    gl_Position = ToClip(world);
}

[fragment]
in vec3 world;
out vec4 color;

const vec2 MapSize = vec2(102, 48);

// The share of fog at four points round a place. Rings of them blur the mask, so that its square cells don't show.
float Ring(vec2 place, vec2 arm)
{
    vec2 uv = place / MapSize, a = arm / MapSize, b = vec2(-arm.y, arm.x) / MapSize;
    return (texture(_MaskTex, uv + a).a + texture(_MaskTex, uv - a).a + texture(_MaskTex, uv + b).a + texture(_MaskTex, uv - b).a) / 2;
}

vec2 Puffs(float tile)
{
    vec2 drift = vec2(Cycle(0.012 / sqrt(tile)), Cycle(0.005 / sqrt(tile)));
    return texture(_Clouds, fract(world.xz / tile + drift)).rg;
}

void main()
{
    // Three sizes of puffs take over from each other as the camera rises.
    float middle = smoothstep(5, 9, _CameraPosition.y), far = smoothstep(20, 34, _CameraPosition.y);
    vec2 medium = Puffs(11), puffs = mix(Puffs(far > 0 ? 34 : 3.7), medium, far > 0 ? 0.85 - 0.6 * far : 0.15 + 0.7 * middle);
    float size = 0.26 + 0.24 * middle + 0.4 * far;

    // The second ring lies towards the sun, so it also gives the clouds' shadow.
    vec2 inside = min(world.xz, MapSize - world.xz);
    float beyond = 1 - smoothstep(-size, size * 2, min(inside.x, inside.y));
    vec2 place = world.xz + (medium - 0.6) * 0.45 * far;
    float near = max(beyond, Ring(place, vec2(0.45, 0.2) * min(size, 0.75))), wide = max(beyond, Ring(place + vec2(-0.25, 0.45) * size, vec2(0.45, 0.8) * size));
    float cover = (near + wide) / 2;

    // High puffs reach out beyond the edge, and low ones draw back.
    float cloud = smoothstep(0.4 - 0.22 * far, 0.68 + 0.22 * far, cover + clamp(puffs.x - 0.66, -0.3, 0.3) * 4.4 * cover * (1 - cover));
    float shadow = 0.2 * wide;

    vec3 tint = mix(_Shade.rgb, _Lit.rgb, smoothstep(0.1, 0.85, puffs.y * 0.8 + puffs.x * 0.25));
    vec4 twinkle = texture(_FlashTex1, (world.xz + (puffs - 0.55) * 0.5) / MapSize);
    tint = mix(tint, twinkle.rgb, twinkle.a * puffs.x);

    cloud *= 0.97;
    float alpha = cloud + shadow * (1 - cloud);
    color = vec4(mix(vec3(0.09, 0.17, 0.32), tint, cloud / max(alpha, 1e-4)), alpha);
}
