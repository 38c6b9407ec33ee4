// A sprite that turns white as _Glow goes from 0 to 1.
shader    Samples/Glowing
queue     3000
blend     alpha
depth     off
cull      none
color     _Color      1 1 1 1
float     _Glow       0
texture   _MainTex    white

[vertex]
out vec2 uv;
out vec4 tint;

void main()
{
    uv = Uv;
    tint = Color * _Color;
    gl_Position = ToClip(WorldPosition());
}

[fragment]
in vec2 uv;
in vec4 tint;
out vec4 color;

void main()
{
    color = tint * texture(_MainTex, uv);
    color.rgb = mix(color.rgb, vec3(1), _Glow);
}
