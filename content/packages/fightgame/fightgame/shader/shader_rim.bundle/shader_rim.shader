// A lit model with a bright outline.
shader    Fight/Rim
color     _RimColor   1 0.8 0.3 1
include   Surface

[vertex]
out vec3 tint;
out float edge;

void main()
{
    vec3 world = WorldPosition(), normal = WorldNormal();
    tint = Hazed(Shaded(Color.rgb, normal, world, Glow), FogAt(world));
    edge = 1 - max(dot(normal, normalize(_CameraPosition.xyz - world)), 0);
    gl_Position = ToClip(world);
}

[fragment]
in vec3 tint;
in float edge;
out vec4 color;
void main() { color = vec4(mix(tint, _RimColor.rgb, smoothstep(0.3, 0.75, edge) * _RimColor.a), 1); }
