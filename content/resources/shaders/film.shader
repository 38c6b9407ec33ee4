// Shows a film. On a screen of another shape, the colours of the film's edges fill the rest, more blurred further out.
shader    UI/Film
queue     3000
blend     alpha
depth     off
cull      none
texture   _MainTex    white

[vertex]
out vec4 tint;
out vec2 uv;

void main()
{
    tint = Color;
    uv = Uv;
    gl_Position = ToClip(WorldPosition());
}

[fragment]
const int REACH = 32;
const float SPREAD = 0.7;

in vec4 tint;
in vec2 uv;
out vec4 color;

void main()
{
    vec2 inside = clamp(uv, 0.0, 1.0), outside = uv - inside, size = textureSize(_MainTex, 0);
    color = tint * texture(_MainTex, inside);
    if (outside == vec2(0)) return;

    vec2 alongEdge = outside.yx * SPREAD * size.yx / size;
    vec4 sum = vec4(0);
    for (int i = -REACH; i <= REACH; i++)
    {
        float part = float(i) / REACH;
        vec2 place = clamp(inside + alongEdge * part, 0.0, 1.0);
        sum += vec4(texture(_MainTex, place).rgb, 1) * exp(-3 * part * part);
    }
    color.rgb = tint.rgb * sum.rgb / sum.a;
}
