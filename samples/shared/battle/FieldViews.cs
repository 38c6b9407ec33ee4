using Engine;
using ZorvGame;

namespace Samples;

/// <summary>Plain views that give each battle the grids of its own field, unless others have been set.</summary>
sealed class FieldViews : PlainViews
{
    CsvSceneInfo? _scene;

    public override void LoadScene(CViewBase scene, int sceneId, Action? loaded, int[]? heroIds, int[]? monsterIds, bool earlyCallback)
    {
        _scene = BattleTables.Scene(sceneId);
        base.LoadScene(scene, sceneId, loaded, heroIds, monsterIds, earlyCallback);
    }

    public override byte[]? GetStaticData(CViewBase scene) =>
        StaticData ?? (GridOf(_scene?.m_staticData) is { } name ? PlainBattle.Grid(name) : null);

    /// <summary>The name of the grid behind a resource: that of "scene/sd_reeds" is "reeds". Null for no resource.</summary>
    static string? GridOf(int? resource)
    {
        if (resource is null or 0) return null;
        var row = File.ReadLines(Path.Combine(Folders.Content, "fight", "resources.csv")).First(line => line.StartsWith($"{resource},"));
        return row.Split(',')[1]["scene/sd_".Length..];
    }
}
