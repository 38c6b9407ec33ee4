/*
 * Describes one sound and the resource it plays.
 */
namespace ZorvGame;

sealed class SoundCsvData
{
    [Column(0)] public int csvId;
    [Column(1)] public int type;
    [Column(2, IsResource = true)] public int ResourceID;       // 0 plays nothing
    [Column(3)] public bool Loop;
    [Column(4, IsRead = false)] public string describe = "";

    /// <summary>
    /// A shallow copy is enough, since numbers and strings share no changeable state.
    /// </summary>
    public SoundCsvData Clone() => (SoundCsvData)MemberwiseClone();
}
