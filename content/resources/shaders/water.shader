// Water with drifting glints and a light rim that laps at the shore. The rim is the "edge" of a recipe's flat outline.
shader    Models/Water
color     _Foam   0.96 0.99 1 1
include   Surface

[vertex]
out vec4 tint;          // a: 1 at the shore
out vec3 world;
out vec4 light;         // a: fog

void main()
{
    world = WorldPosition();
    tint = vec4(Color.rgb, Shore);
    light = vec4(Shaded(vec3(1), vec3(0, 1, 0), world, 0), FogAt(world));
    gl_Position = ToClip(world);
}

[fragment]
in vec4 tint;
in vec3 world;
in vec4 light;
out vec4 color;

void main()
{
    float wave = sin(world.x * 1.3 + Turn(0.9) + sin(world.z * 1.7) * 1.5);
    float foam = smoothstep(0.8, 0.83, tint.a + 0.05 * wave);
#ifndef PER_VERTEX
    float ripple = sin(world.z * 4.1 + wave * 0.8 - Turn(0.7)) * sin(world.x * 0.9 - Turn(0.35) + floor(world.z * 4.1 / 3.1416) * 2.4);
    foam += 0.32 * smoothstep(0.9, 0.94, ripple) * (1 - tint.a);
    foam += 0.4 * (1 - smoothstep(0.02, 0.04, abs(tint.a - 0.55 - 0.09 * wave)));
#endif
    color = vec4(Hazed(mix(tint.rgb, _Foam.rgb, min(foam, 1)) * light.rgb, light.a), 1);
}
