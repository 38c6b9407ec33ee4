using System.Numerics;
using Client.Common;
using Client.Diagnostics;
using Client.UI.Facade;
using Engine.Drawing;
using Engine.Objects;
using static Client.WorldMap.Cells.EnumWildArrow;

namespace Client.WorldMap.Cells;

// Map cells never load a sprite. They take it by name from a table, which is filled once from a tree of sprite renderers.
// An empty name clears the cell's sprite.
static partial class ZVMapUtil
{
    const string HiveLine = "worldmap_hive_line";

    /// <summary>The prefix of names that may be missing without an error.</summary>
    const string OptionalSprite = "0-00-10";

    static readonly Dictionary<string, SpriteData> s_under_sp_list = [], s_server_under_sp_list = [];

    /// <summary>The scale of a sprite that has half the resolution.</summary>
    static readonly Vector3 mutli = new(2, 2, 1);

    /// <summary>The edges of a hive cell, each with the places at which it shows.</summary>
    static readonly (string Child, EnumWildArrow[] Arrows)[] s_hiveEdges =
    [
        ("left_root", [Left, Bottom, BottomLeft]),
        ("right_root", [Right, Top, TopRight]),
        ("top_root", [Left, Top, TopLeft]),
        ("bottom_root", [Right, Bottom, BottomRight]),
    ];

    public static void InitMapUnder(Transform sp_parent) => FillTable(s_under_sp_list, sp_parent);

    public static void InitServerUnder(Transform sp_parent) => FillTable(s_server_under_sp_list, sp_parent);

    public static void SetMapSprite(Transform? trans, string? name, string? path = null)
    {
        if (ZVUI.GetTrans(trans, path) is { } target) Apply(s_under_sp_list, target, name, withPosition: true);
        else Debuger.LogError("get trans null");
    }

    public static void SetListMapSprite(Transform?[] trans, string?[] names, string?[] paths, bool in_definition)
    {
        for (var i = 0; i < trans.Length; i++)
        {
            if (ZVUI.GetTrans(trans[i], paths[i]) is not { } target)
            {
                Debuger.LogError("get trans null:" + paths[i]);
                continue;
            }
            Apply(s_under_sp_list, target, names[i], withPosition: true);
            target.LocalScale = in_definition ? Vector3.One : mutli;
        }
    }

    public static void SetMapSpriteWithOutPosition(Transform trans, string? name) =>
        Apply(s_under_sp_list, trans, name, withPosition: false);

    public static void SetServerSprite(Transform trans, string? name) => Apply(s_server_under_sp_list, trans, name, withPosition: true);

    /// <summary>Shows the edges of a hive cell that lie on the hive's border, and clears the others.</summary>
    public static void SetHiveSp(Transform? root, string? path, int arrow, string? sp_name = HiveLine)
    {
        if (ZVUI.GetTrans(root, path) is not { } cell) return;
        foreach (var (child, arrows) in s_hiveEdges)
            if (cell.Find(child) is { } edge)
                SetMapSpriteWithOutPosition(edge, Array.IndexOf(arrows, (EnumWildArrow)arrow) >= 0 ? sp_name : null);
    }

    public static void SetListHiveSp(Transform?[] roots, string?[] paths, int[] arrows)
    {
        for (var i = 0; i < roots.Length; i++) SetHiveSp(roots[i], paths[i], arrows[i]);
    }

    public static void SetListHiveSpWithNames(Transform?[] roots, string?[] paths, int[] arrows, string?[] names)
    {
        for (var i = 0; i < roots.Length; i++) SetHiveSp(roots[i], paths[i], arrows[i], names[i]);
    }

    static void FillTable(Dictionary<string, SpriteData> table, Transform source)
    {
        table.Clear();
        foreach (var renderer in new Each<SpriteRenderer>(source, Reach.All))
        {
            if (renderer.Sprite == null) Debuger.LogError("srs[i].transform:" + renderer.Name);
            else if (!table.TryAdd(renderer.Sprite.Name, new SpriteData(renderer.Sprite, renderer.Transform.LocalPosition)))
                Debuger.LogError(
                    $"'{renderer.SceneObject.Path}' is the second map sprite named \"{renderer.Sprite.Name}\"; the first one stays");
        }
    }

    static void Apply(Dictionary<string, SpriteData> table, Transform target, string? name, bool withPosition)
    {
        if (string.IsNullOrEmpty(name)) target.Require<SpriteRenderer>().Sprite = null;
        else if (table.TryGetValue(name, out var entry))
        {
            target.Require<SpriteRenderer>().Sprite = entry.sprite;
            if (withPosition) target.LocalPosition = entry.position;
        }
        else if (!name.StartsWith(OptionalSprite, StringComparison.Ordinal)) Debuger.LogError("SetSprite Error name:" + name);
    }
}
