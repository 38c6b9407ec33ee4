// Dims the screen, except for a soft round hole. The hole is given in canvas units from the middle of a canvas that is 750 high.
shader    UI/GuideHole
include   Picture
float     _ScreenPositionX  0
float     _ScreenPositionY  0
float     _Radius           52

[vertex]
out vec2 spot;

void main()
{
    PlacePicture();
    float aspect = _ViewProjection[1][1] / _ViewProjection[0][0];
    spot = gl_Position.xy * vec2(abs(aspect), 1) * 375;
}

[fragment]
in vec2 spot;

void main()
{
    color = PictureAt(uv);
    color.a *= smoothstep(_Radius - 8, _Radius + 16, distance(spot, vec2(_ScreenPositionX, _ScreenPositionY)));
}
