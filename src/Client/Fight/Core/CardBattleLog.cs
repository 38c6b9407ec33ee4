using System.Globalization;
using System.Text;
using Client.Common.Files;
using Client.Diagnostics;
using Engine;

namespace ZorvGame;

/// <summary>
/// Records every property change and random draw of a card battle, to find where two runs differ. Appending allocates no strings.
/// </summary>
sealed class CardBattleLog
{
    static readonly string[] s_propNames =
        [.. Enumerable.Range(0, (int)CreatureProp.CREATURE_PROPID_MAX).Select(static id => ((CreatureProp)id).ToString())];

    readonly StringBuilder sb = new();

    /// <summary>The start of the file's name; if it is empty, the local time is used.</summary>
    public string StaticLogName = "";

    public static string Folder => Folders.Data + "/card_battle_result";

    public void AddChange(int frame, CPlayer hero, CreatureProp prop, int oldValue, int newValue) => sb.Append(
        CultureInfo.InvariantCulture,
        $"[{frame}][英雄{hero.getCampId()}-{hero.GetHeroID()}]属性{s_propNames[(int)prop]}变化: {oldValue} -> {newValue}\n");

    public void AddDraw(int frame, int value, int min, int max, int tag) =>
        sb.Append(CultureInfo.InvariantCulture, $"[{frame}]随机值: {value} : [{min}, {max}], from{tag}\n");

    public string GetLogFileName()
    {
        var name = StaticLogName != "" ? StaticLogName : DateTime.Now.ToString("yyyyMMddHHmmss", CultureInfo.InvariantCulture);
        return $"{Folder}/{name}_log.txt";
    }

    /// <summary>Saves the file. A failure doesn't affect the battle.</summary>
    public void PrintLog() => FileGuard.RunForLog(() => LogFolder.Write(Folder, Path.GetFileName(GetLogFileName()), sb + "\n"));
}
