// A button of the battle's panels under the pointer.
shader    Fight/UI/Light
include   Picture

[vertex]
void main() { PlacePicture(); }

[fragment]
void main() { color = PictureAt(uv) * vec4(1.1, 1.1, 1.1, 1) + vec4(0.05, 0.05, 0.05, 0); }
