// A picture that is cut out by the alpha of a second one.
shader    Fight/UI/AlphaMask
include   Picture
texture   _MaskTex   white

[vertex]
void main() { PlacePicture(); }

[fragment]
void main() { color = PictureAt(uv) * vec4(1, 1, 1, texture(_MaskTex, uv).a); }
