using System.Numerics;
using Client.Common;
using Client.UI.Facade;
using Engine.Drawing;
using Engine.Objects;

namespace Client.WorldMap.Cells;

// The material that all march sprites share, and the footprints between a march's two ends.
static partial class ZVMapUtil
{
    static Material? s_map_march_material;

    /// <summary>Makes the march material from that of a sprite, which then shares it too.</summary>
    public static void InitMapMarchMaterial(Transform trans) => s_map_march_material = trans.Require<SpriteRenderer>().ShareMaterial();

    public static void SetMapMarchMaterial(Transform trans_root)
    {
        foreach (var renderer in new Each<SpriteRenderer>(trans_root, Reach.All)) renderer.SharedMaterial = s_map_march_material;
    }

    /// <summary>
    /// Lays footprints between two local positions. A short way is covered whole; a long one gets a piece of the length fade_dis at each
    /// end. Lengths are divided by the sprite's width in pixels, so the sprite needs one pixel for each unit.
    /// </summary>
    public static void SetMoveFootprint(Transform trans, Vector3 source_pos, Vector3 target_pos, string? sp_name, float rotation_angle,
        float distance, float speed, float fade_dis)
    {
        if (distance < 2 * fade_dis)
        {
            ZVUINew.SetTab(trans, "short_tab_status");
            Lay("short_tab_status/footprint_sp", (source_pos + target_pos) / 2, distance, fadeDir: null);
            return;
        }
        ZVUINew.SetTab(trans, "long_tab_status");
        var share = distance == 0 ? 0 : Math.Clamp(fade_dis / 2 / distance, 0, 1);
        Lay("long_tab_status/left_sp", Vector3.Lerp(source_pos, target_pos, share), fade_dis, fadeDir: 1);
        Lay("long_tab_status/right_sp", Vector3.Lerp(target_pos, source_pos, share), fade_dis, fadeDir: 0);

        void Lay(string path, Vector3 middle, float length, int? fadeDir)
        {
            var prints = trans.Require<SpriteRenderer>(path);
            SetMapSpriteWithOutPosition(prints.Transform, sp_name);
            if (prints.Sprite == null) return;

            var preset = MarchMoveFootMaterials.Instance?.GetMoveFootMaterial(fadeDir == null, (int)speed, fadeDir ?? 0);
            var repeats = length / prints.Sprite.Rect.Width;
            prints.Tiled = preset != null && fadeDir == null;
            if (prints.Tiled) prints.Size = prints.Size with { X = length };
            prints.Transform.LocalPosition = middle;
            prints.Transform.LocalEuler = new Vector3(90, rotation_angle, 0);
            prints.Transform.LocalScale = new Vector3(prints.Tiled ? 1 : repeats, 1, 1);
            if (preset != null)
            {
                prints.SharedMaterial = preset;
                return;
            }

            var values = prints.Material.Values;
            values.SetFloat("_Repeat", repeats);
            values.SetFloat("_Speed", speed);
            if (fadeDir is { } direction) values.SetFloat("_FadeDir", direction);
        }
    }
}
