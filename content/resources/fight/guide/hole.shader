// A dimming sheet with a soft round hole. The sheet is a square without a picture, and lengths count from its middle in canvas units.
shader    Fight/UI/GuideHole
include   Picture
vector    _Center   0 0 0 0
float     _Slider   72            // the hole's radius
float     _Side     6000          // the sheet's width and height

[vertex]
void main() { PlacePicture(); }

[fragment]
void main()
{
    float away = distance((uv - 0.5) * _Side, _Center.xy);
    color = PictureAt(uv) * vec4(1, 1, 1, smoothstep(_Slider * 0.8, _Slider * 1.3, away));
}
