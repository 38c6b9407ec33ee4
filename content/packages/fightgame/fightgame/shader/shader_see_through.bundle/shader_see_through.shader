// A lit model whose opacity is the alpha of "_TintColor". The first pass only writes depth, so that the model's inside stays hidden.
shader    Fight/SeeThrough
queue     3000
blend     alpha
include   Surface

[vertex]
void main() { gl_Position = ToClip(WorldPosition()); }

[fragment]
out vec4 color;
void main() { color = vec4(0); }

[pass]
depth     test

[vertex]
out vec3 tint;

void main()
{
    vec3 world = WorldPosition();
    tint = Hazed(Shaded(Color.rgb, WorldNormal(), world, Glow), FogAt(world));
    gl_Position = ToClip(Nearer(world, 0.02));
}

[fragment]
in vec3 tint;
out vec4 color;
void main() { color = vec4(tint, _TintColor.a); }
