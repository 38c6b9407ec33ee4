// Flat ground over which the shadows of clouds drift. A low device leaves them out.
shader    Models/Ground
include   Surface

[vertex]
out vec4 tint;          // a: fog
out vec2 place;

void main()
{
    vec3 world = WorldPosition();
    tint = vec4(Shaded(Color.rgb, vec3(0, 1, 0), world, 0), FogAt(world));
    place = world.xz;
    gl_Position = ToClip(world);
}

[fragment]
in vec4 tint;
in vec2 place;
out vec4 color;

void main()
{
    vec3 lit = tint.rgb;
#ifndef PER_VERTEX
    vec2 at = place * 0.17;
    float cloud = sin(at.x + Turn(0.035) + 1.3 * sin(at.y * 1.2 + Turn(0.018))) * sin(at.y + at.x * 0.4 + Turn(0.029));
    lit *= mix(vec3(1.045, 1.035, 0.98), vec3(0.9, 0.93, 0.92), smoothstep(-0.35, 0.75, cloud));
#endif
    color = vec4(Hazed(lit, tint.a), 1);
}
