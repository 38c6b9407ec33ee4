// Shown in place of a broken shader, model or picture.
shader    Broken
cull      none

[vertex]
void main() { gl_Position = ToClip(WorldPosition()); }

[fragment]
out vec4 color;
void main() { color = vec4(1, 0, 1, 1); }
