// Tints the land by its richness.
shader    Map/Richness
queue     2100
blend     alpha
depth     off
texture   _MainTex   white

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
void main() { color = vec4(texture(_MainTex, uv).rgb, 0.6); }
