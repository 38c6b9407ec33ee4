// A picture that lies under fog as far as the mask's alpha says.
shader    Fogs/Masked
cull      none
texture   _MainTex   white
texture   _MaskTex   white

[vertex]
out vec2 uv;
void main()
{
    uv = Uv;
    gl_Position = ToClip(WorldPosition());
}

[fragment]
in vec2 uv;
out vec4 color;
void main() { color = vec4(mix(texture(_MainTex, uv).rgb, vec3(0.81, 0.9, 0.94), 0.94 * texture(_MaskTex, uv).a), 1); }
