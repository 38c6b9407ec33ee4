// Opaque models in the scene's light, and their planar shadow. On a low device the light is computed for each vertex.
shader    Models/Lit
color     _Color     1 1 1 1
texture   _MainTex   white
texture   _Lightmap  white
keywords  _MainTex? _Lightmap?
include   Surface

[vertex]
out vec4 tint;
out vec4 uv;
#ifdef HAS_Clip
out vec3 local;
#endif
#ifdef PER_VERTEX
out float fog;
#else
out vec4 normal;          // w: glow
out vec3 world;
#endif

void main()
{
    vec3 place = SurfacePosition();
    tint = Color * _Color;
    uv = vec4(Placed(Uv, _MainTex_ST), Placed(Uv1, _Lightmap_ST));
#ifdef PER_VERTEX
    tint.rgb = Shaded(tint.rgb, WorldNormal(), place, Glow);
    fog = FogAt(place);
#else
    normal = vec4(WorldNormal(), Glow);
    world = place;
#endif
#ifdef HAS_Clip
    local = Position;
#endif
    gl_Position = ToClip(place);
}

[fragment]
in vec4 tint;
in vec4 uv;
#ifdef HAS_Clip
in vec3 local;
#endif
#ifdef PER_VERTEX
in float fog;
#else
in vec4 normal;
in vec3 world;
#endif
out vec4 color;

void main()
{
    Fade();
    color = tint;
#ifdef HAS_MainTex
    color *= texture(_MainTex, uv.xy);
#endif
#ifdef HAS_Lightmap
    color.rgb *= texture(_Lightmap, uv.zw).rgb;
#endif
#ifdef PER_VERTEX
    color.rgb = Hazed(color.rgb, fog);
#else
    color.rgb = Hazed(Shaded(color.rgb, normalize(normal.xyz), world, normal.w), FogAt(world));
#endif
#ifdef HAS_Clip
    color.rgb = Dissolved(color.rgb, local);
#endif
}

[pass]
name      ShadowPlanr
blend     alpha
depth     test
stencil   equal 0 increment       // darkens each pixel once

[vertex]
out vec4 shade;

void main()
{
    gl_Position = ShadowPosition(shade.a);
    shade.rgb = ShadowColor(WorldPosition());
}

[fragment]
in vec4 shade;
out vec4 color;
void main() { color = shade; }
