// Adds a little light for each time that a pixel is drawn.
shader    Debug/Overdraw
blend     add
depth     off
color     _Color   0.16 0.07 0.03 1

[vertex]
void main() { gl_Position = ToClip(WorldPosition()); }

[fragment]
out vec4 color;
void main() { color = _Color; }
