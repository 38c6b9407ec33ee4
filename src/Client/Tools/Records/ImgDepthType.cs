namespace Client.Tools.Records;

/// <summary>The older kit's bands of drawing depth, from back to front.</summary>
enum ImgDepthType { PageMask, BgIcon, AtlasBg, AtlasBasicComponent, AtlasIcon, AtalsMainScene, DynIcon, UpperAtlas, UpperIcon, Label }
