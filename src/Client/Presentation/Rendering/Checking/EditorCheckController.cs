using Engine;
using Engine.Objects;

namespace Client.Presentation.Rendering.Checking;

/// <summary>Names the effects that the effect checker measures, and the object under which each kind is shown.</summary>
sealed class EditorCheckController : Behaviour
{
    [Setting] public List<string> m_List = [];
    [Setting] public SceneObject? NGUIEffect, UGUIEffect, FightGameEffect, BigSLGUIEffect, LittleSLGUIEffect;
    [Setting] public string[] nguiEffect = [];

    [Setting]
    public string[] uguiEffect =
    [
        "build_ok_ui_eff", "build_ok_ui_eff_0", "build_ok_ui_eff_78",
        "eff_radar_barbarian_normal", "eff_radar_barbarian_others", "eff_radar_barbarian_special",
        "eff_radar_tile_normal", "eff_radar_tile_others", "eff_radar_tile_special",
    ];

    [Setting] public string[] bigslgeffect = [.. Enumerable.Range(1, 9).Select(number => $"eff_bianjie{number:00}")];
    [Setting] public string fightEffect = "Assets/AssetRes/fightgame/effect";
    [Setting] public string littleslgEffect = "Assets/AssetRes/3DUI/high/Effects/ChangJing_Effect";

    /// <summary>Reads a text file's lines. A missing file gives an empty list and an error.</summary>
    public static void ReadToTxt(string path, out List<string> list)
    {
        list = [];
        if (File.Exists(path)) list.AddRange(File.ReadLines(path));
        else Log.Error("tools", "不存在当前文件：" + path);
    }
}
