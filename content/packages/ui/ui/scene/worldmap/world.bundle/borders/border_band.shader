// A border from far away: solid on the outline, fading inwards.
shader    Map/BorderBand
queue     2200
blend     alpha
depth     off
cull      none
color     _Color   1 1 1 1

[vertex]
out float inwards;
void main()
{
    inwards = Uv.y;
    gl_Position = ToClip(WorldPosition());
}

[fragment]
in float inwards;
out vec4 color;
void main() { color = vec4(_Color.rgb, _Color.a * max(smoothstep(0.3, 0.22, inwards), 0.75 * (1 - inwards))); }
