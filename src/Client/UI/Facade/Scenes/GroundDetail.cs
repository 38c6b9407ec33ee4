/*
 * Moves every ground tile's material towards one level of detail with a tween. Glide ends the
 * running tweens, reads the table of levels if it has none usable, and starts one Blend per tile.
 * While a blend runs, the material holds the old level in its first slot and the new one in its
 * second; on completion the new level is copied into the first slot and mixing is switched off.
 * The table is shared by all tiles, so the level values come from a single material.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tweens;

namespace Client.UI.Facade;

/// <summary>
/// Blends the world map's ground between three levels of detail. A material shows the level in "_NormalMap", and while "_LOD_LERP_ON" is 1,
/// mixes in the level in "_NormalMap2" by "_LerpProgress".
/// </summary>
static class GroundDetail
{
    readonly record struct Level(Texture? NormalMap, Vector2 Tiling, Vector2 BaseTiling, float Scale);

    static readonly ValueId s_progress = "_LerpProgress", s_isBlending = "_LOD_LERP_ON", s_normalMap = "_NormalMap",
        s_nextNormalMap = "_NormalMap2", s_baseMap = "_Layer01";
    static readonly List<Tween> GroundTweenList = [];

    /// <summary>
    /// Read from the first material that is blended, because blending overwrites its values. Read again when the textures have been
    /// unloaded.
    /// </summary>
    static Level[]? s_levels;

    /// <summary>For a reload, which destroys the textures.</summary>
    public static void Forget() => s_levels = null;

    /// <summary>
    /// The level is an index into the three entries that LevelsOf returns, so it must be 0, 1 or 2.
    /// </summary>
    public static void Glide(Transform[] tiles, int level, float duration)
    {
        // Two tweens on the same material would both write its progress, so the earlier ones end
        // before new ones start.
        foreach (var tween in GroundTweenList) tween.Kill();
        GroundTweenList.Clear();
        foreach (var tile in tiles)
        {
            if (tile == null || tile.SceneObject.GetBelow<MeshRenderer>()?.Material is not { } material) continue;
            // A level that had no texture when it was read is left out of this test; otherwise it
            // would force a new read for each tile, from materials already blended. The read must
            // come before Blend, which overwrites the second slot.
            if (s_levels == null || Array.Exists(s_levels, static known => known.NormalMap is not null && !known.NormalMap.IsAlive()))
                s_levels = LevelsOf(material);
            GroundTweenList.Add(Blend(material, s_levels[level], duration));
        }
    }

    static Tween Blend(Material material, Level level, float duration)
    {
        var values = material.Values;
        values.SetFloat(s_isBlending, 1);
        // The first slot changes only on completion, so a blend from level 0 to 1 that is cut off
        // at 0.4 still has level 0 there. Gliding back to 0 then just runs the progress from 0.4
        // down to 0.
        if (material.Get(s_normalMap).Texture == level.NormalMap)
            return material.TweenFloat(s_progress, 0, duration).OnComplete(() => values.SetFloat(s_isBlending, 0));

        values.SetTexture(s_nextNormalMap, level.NormalMap);
        SetTiling(material, s_nextNormalMap, level.Tiling);
        values.SetVector("_BaseMapTiling2", new Vector4(level.BaseTiling, 0, 0));
        values.SetFloat("_NormalScale2", level.Scale);
        // A completed blend leaves the progress at 1. Without this reset the next blend would
        // start at its end and show the new level at once.
        if (material.Get(s_progress).Float == 1) values.SetFloat(s_progress, 0);
        return material.TweenFloat(s_progress, 1, duration).OnComplete(() =>
        {
            values.SetFloat(s_isBlending, 0);
            values.SetTexture(s_normalMap, level.NormalMap);
            SetTiling(material, s_normalMap, level.Tiling);
            SetTiling(material, s_baseMap, level.BaseTiling);
            values.SetFloat("_NormalScale", level.Scale);
        });
    }

    static Level[] LevelsOf(Material material)
    {
        return [Read("", ValueId.PlacementOf(s_baseMap)), Read("2", "_BaseMapTiling2"), Read("3", "_BaseMapTiling3")];

        Level Read(string number, ValueId baseTiling) => new(
            material.Get("_NormalMap" + number).Texture, material.Get(ValueId.PlacementOf("_NormalMap" + number)).Vector.AsVector2(),
            material.Get(baseTiling).Vector.AsVector2(), material.Get("_NormalScale" + number).Float);
    }

    static void SetTiling(Material material, ValueId texture, Vector2 tiling)
    {
        var placement = ValueId.PlacementOf(texture);
        // Only X and Y carry the tiling; the other two components keep their values.
        material.Values.SetVector(placement, material.Get(placement).Vector with { X = tiling.X, Y = tiling.Y });
    }
}
