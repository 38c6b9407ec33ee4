// A figure with a second set of colours and a rim light, which AnimationPreview switches.
shader    Samples/TwoLooks
float     _ChangeTex   0
float     _Rim         0
include   Surface

[vertex]
out vec3 tint;

void main()
{
    vec3 place = SurfacePosition(), normal = WorldNormal();
    tint = Shaded(mix(Color.rgb, Color.bgr, _ChangeTex), normal, place, Glow) + _Rim * 0.6 * pow(1 - abs(normal.z), 3);
    gl_Position = ToClip(place);
}

[fragment]
in vec3 tint;
out vec4 color;
void main() { color = vec4(tint, 1); }
