// Draws a picture of the canvas without its colours, as disabled controls look.
shader    UI/Grey
include   Picture

[vertex]
void main() { PlacePicture(); }

[fragment]
void main() { color = Greyed(PictureAt(uv)); }
