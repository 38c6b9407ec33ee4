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
    vec2 drift = place * 0.17 + _Time.x * vec2(0.035, 0.015);
    float cloud = sin(drift.x + 1.3 * sin(drift.y * 1.2)) * sin(drift.y + drift.x * 0.4);
    lit *= mix(vec3(1.045, 1.035, 0.98), vec3(0.9, 0.93, 0.92), smoothstep(-0.35, 0.75, cloud));
#endif
    color = vec4(Hazed(lit, tint.a), 1);
}
