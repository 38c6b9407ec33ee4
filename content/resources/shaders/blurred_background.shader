// For an image behind a window: shows the blurred grab of the screen at its own place, tinted by the image's colour.
shader    UI/BlurredBackground
queue     3000
blend     alpha
depth     off
cull      none
texture   _GrabPassTexture   clear       // global

[vertex]
out vec4 tint;
out vec4 clip;

void main()
{
    tint = Color;
    gl_Position = clip = ToClip(WorldPosition());
}

[fragment]
in vec4 tint;
in vec4 clip;
out vec4 color;
void main() { color = vec4(texture(_GrabPassTexture, clip.xy / clip.w * 0.5 + 0.5).rgb, 1) * tint; }
