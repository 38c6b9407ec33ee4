// A model as pale light that is brightest at its outline, in the colour "_TintColor".
shader    Fight/Ghost
queue     3000
blend     alpha
depth     test
include   Surface

[vertex]
out vec4 tint;

void main()
{
    vec3 world = WorldPosition();
    float edge = 1 - abs(dot(WorldNormal(), normalize(_CameraPosition.xyz - world)));
    tint = vec4(mix(vec3(0.45, 0.75, 1), vec3(1), edge), 0.25 + 0.65 * edge * edge) * _TintColor;
    gl_Position = ToClip(world);
}

[fragment]
in vec4 tint;
out vec4 color;
void main() { color = tint; }
