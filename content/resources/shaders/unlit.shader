// Opaque vertex colours without light, for skies and signs. The scene's tints and fog still apply.
shader    Models/Unlit
color     _Color   1 1 1 1
include   Surface

[vertex]
out vec3 tint;

void main()
{
    vec3 world = SurfacePosition();
    tint = Hazed(Color.rgb * _Color.rgb * _TintColor.rgb * mix(_DayNightColor.rgb, vec3(1), Glow) * SceneTint(), FogAt(world));
    gl_Position = ToClip(world);
}

[fragment]
in vec3 tint;
out vec4 color;

void main()
{
    Fade();
    color = vec4(tint, 1);
}
