// Smears the picture towards a centre. The radius is the share of the way to the centre that is sampled.
shader    Screen/RadialBlur
texture   _MainTex          white
float     _BlurRadius       0
float     _RadialCenter_X   0.5
float     _RadialCenter_Y   0.5

[blit]
const int Samples = 8;

void main()
{
    vec2 stride = (vec2(_RadialCenter_X, _RadialCenter_Y) - uv) * _BlurRadius / Samples;
    color = vec4(0);
    for (int i = 0; i < Samples; i++) color += texture(_MainTex, uv + stride * i) / Samples;
}
