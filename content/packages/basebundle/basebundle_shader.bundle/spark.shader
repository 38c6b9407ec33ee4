// A four-pointed star of light, for particles. Below a mask it is clipped like a sprite.
shader    Effects/Spark
queue     3000
blend     add
depth     test
cull      none
color     _Color     1 1 1 1
vector    _Area
keywords  _Area?

[vertex]
out vec4 tint;
out vec2 offset;
out vec3 place;

void main()
{
    tint = Color * _Color;
    offset = Uv * 2 - 1;
    place = WorldPosition();
    gl_Position = ToClip(place);
}

[fragment]
in vec4 tint;
in vec2 offset;
in vec3 place;
out vec4 color;

void main()
{
#ifdef HAS_Area
    if (IsOutside(place, _Area)) discard;
#endif
    vec2 roots = sqrt(abs(offset));
    float star = smoothstep(1, 0.6, roots.x + roots.y);
    float halo = pow(max(0, 1 - length(offset)), 3);
    color = vec4(tint.rgb, tint.a * min(1, star + halo));
}
