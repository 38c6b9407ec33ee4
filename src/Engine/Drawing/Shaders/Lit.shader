// Opaque objects, lit by the scene's light.
shader    Models/Lit
color     _Color     1 1 1 1
texture   _MainTex   white

[vertex]
out vec4 tint;
out vec2 uv;
out vec3 normal;
out vec3 world;

void main()
{
    tint = Color * _Color;
    uv = Placed(Uv, _MainTex_ST);
    normal = WorldNormal();
    world = WorldPosition();
    gl_Position = ToClip(world);
}

[fragment]
in vec4 tint;
in vec2 uv;
in vec3 normal;
in vec3 world;
out vec4 color;

void main()
{
    color = texture(_MainTex, uv) * tint;
    color.rgb = Fogged(Lit(color.rgb, normal), world);
}
