// A disabled button of the battle's panels.
shader    Fight/UI/Grey
include   Picture

[vertex]
void main() { PlacePicture(); }

[fragment]
void main() { color = Greyed(PictureAt(uv)); }
