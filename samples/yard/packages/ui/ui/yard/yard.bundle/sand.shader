// Sand over a square of ground. It blends from red (before) to green (now) of the mask as _StartExploreTime goes from 0 to 2, and recedes in dunes.
shader    City/Sand
queue     2900
blend     alpha
depth     test
texture   _ExploredTex        white
float     _StartExploreTime   2
float     _Size               8
color     _Color              0.902 0.827 0.639 1

[vertex]
out vec2 place;

void main()
{
    place = Position.xz;
    gl_Position = ToClip(Nearer(WorldPosition(), 0.05));
}

[fragment]
in vec2 place;
out vec4 color;

void main()
{
    vec2 mask = texture(_ExploredTex, place / _Size + 0.5).rg;
    float dune = sin(place.y * 5 + 1.5 * sin(place.x * 2));
    float cover = mix(mask.r, mask.g, _StartExploreTime / 2);
    color = vec4(_Color.rgb * (0.97 + 0.03 * dune), smoothstep(0.4, 0.6, cover + 0.25 * dune));
}
