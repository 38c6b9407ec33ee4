// The soft dark patch that the packer puts under whatever stands. It is drawn after the ground.
shader    Models/Patch
queue     2450
blend     alpha
depth     test
include   Surface

[vertex]
out vec4 shade;

void main()
{
    vec3 world = WorldPosition();
    shade = vec4(ShadowColor(world), Color.a * _Opacity * (1 - _Clip));
    gl_Position = ToClip(Nearer(world, 0.06 * Smallness()));
}

[fragment]
in vec4 shade;
out vec4 color;
void main() { color = shade; }
