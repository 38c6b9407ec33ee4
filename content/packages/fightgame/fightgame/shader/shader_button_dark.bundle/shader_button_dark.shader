// A button of the battle's panels while it is pressed.
shader    Fight/UI/Dark
include   Picture

[vertex]
void main() { PlacePicture(); }

[fragment]
void main() { color = PictureAt(uv) * vec4(0.72, 0.72, 0.76, 1); }
