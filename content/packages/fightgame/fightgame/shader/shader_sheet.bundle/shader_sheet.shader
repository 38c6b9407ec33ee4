// Plays the frames of a sheet, row by row from its upper left corner.
shader    Fight/UI/Sheet
include   Picture
float     _RowCount   1
float     _ColCount   1
float     _Speed      10          // frames a second

[vertex]
void main() { PlacePicture(); }

[fragment]
void main()
{
    float count = _RowCount * _ColCount, frame = min(floor(Cycle(_Speed / count) * count), count - 1);
    vec2 cell = vec2(mod(frame, _ColCount), _RowCount - 1 - floor(frame / _ColCount));
    color = PictureAt((uv + cell) / vec2(_ColCount, _RowCount));
}
