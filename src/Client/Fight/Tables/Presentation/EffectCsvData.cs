/*
 * Describes one visual effect, with the sound and camera shake that go with it.
 */
using static ZorvGame.eAllCSV;

namespace ZorvGame;

sealed class EffectCsvData
{
    [Column(0)] public int Id;
    [Column(1, IsResource = true)] public int resId;    // 0 creates nothing
    [Column(2)] public string resName = "";
    [Column(3)] public float lifeTime;                  // seconds; with 0 it stays until it is removed
    [Column(4, Names = eAC_CsvSoundCfg)] public int soundId;
    [Column(5)] public int shakeCamera;
    [Column(6, IsRead = false)] public string remark = "";

    /// <summary>
    /// The fields are numbers and strings, so changing the copy leaves the table's row untouched.
    /// </summary>
    public EffectCsvData Clone() => (EffectCsvData)MemberwiseClone();
}
