// Shows a film. On a screen of another shape, the film's reflection fills the rest, and gets lost in mist.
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
const int SAMPLES = 64;
const float THICKENING = 1.2, THICKEST = 0.26;         // lengths are shares of the film's height

in vec4 tint;
in vec2 uv;
out vec4 color;

vec2 Reflected(vec2 place) { return 1.0 - abs(1.0 - abs(place)); }

void main()
{
    vec2 inside = clamp(uv, 0.0, 1.0);
    color = tint * texture(_MainTex, inside);
    if (inside == uv) return;

    vec2 size = textureSize(_MainTex, 0);
    vec2 unit = vec2(size.y / size.x, 1);
    float mist = min(length((uv - inside) / unit) * THICKENING, THICKEST);
    vec4 sum = vec4(0);
    for (int i = 0; i < SAMPLES; i++)
    {
        float part = (i + 0.5) / SAMPLES, turn = i * 2.3999632;         // a spiral that covers the disc evenly
        vec2 place = uv + mist * sqrt(part) * unit * vec2(cos(turn), sin(turn));
        sum += vec4(texture(_MainTex, Reflected(place)).rgb, 1) * exp(-2 * part);
    }
    color.rgb = tint.rgb * sum.rgb / sum.a;
}
