namespace ZorvGame;

/// <summary>An icon: a sprite in an atlas.</summary>
sealed class TextureCsvData
{
    [Column(0)] public int Index;
    [Column(1)] public string AtlasName = "";
    [Column(2)] public string SpriteName = "";
}
