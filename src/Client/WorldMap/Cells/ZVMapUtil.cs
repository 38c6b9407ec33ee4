using System.Numerics;
using System.Runtime.CompilerServices;
using Client.Common;
using Client.Presentation;
using Client.Script;
using Client.UI.Kit;
using Client.WorldMap.Fog;
using Engine.Animating;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tweens;

namespace Client.WorldMap.Cells;

/// <summary>
/// What the world map's scripts need from compiled code: data files, sprites, footprints and slots, each in
/// a file of its own. Main thread only.
/// </summary>
static partial class ZVMapUtil
{
    /// <summary>The map's size in cells.</summary>
    public const int WorldMapSizeX = 1020, WorldMapSizeY = 480;

    /// <summary>How many cells make one world unit.</summary>
    internal const int CellsPerUnit = 10;

    /// <summary>The last move of each object, which ends when the next one begins.</summary>
    static readonly ConditionalWeakTable<Transform, StrongBox<Tween>> s_moves = [];

    /// <summary>Forgets what belongs to the old map and its assets. Called by the reload.</summary>
    public static void UnInit()
    {
        InitPrefabRoot(null);
        ZVSvrMapUtil.InitPrefabRoot(null);
        s_under_sp_list.Clear();
        s_server_under_sp_list.Clear();
        s_map_march_material = null;
        WorldMapFogState.Instance.ForgetFiles();
    }

    /// <summary>Starts to read the map's fog data in the background. Whoever needs it earlier waits for the rest.</summary>
    public static void PreLoadFogData(int id) => WorldMapFogState.Instance.ReadFiles(id);

    public static bool IsFogClear(int x, int y) => WorldMapFogState.Instance.GetFogIsClearByXy(x, y);

    public static string?[] GetFogTypeList(int x, int y) => WorldMapFogState.Instance.GetFogTypeList(x, y);

    public static void ShakeCamera(Transform trans, float duration, Vector3 strength, int vibrato) =>
        trans.Get<CameraShake>()?.Shake(duration, strength.X, strength.Y, strength.Z, vibrato);

    /// <summary>
    /// Scales the grass below trans so that one texel covers one pixel of the older kit's root above it.
    /// Without such a root it does nothing.
    /// </summary>
    public static void SetLayerGrass(Transform trans)
    {
        if (trans.SceneObject.GetAbove<KitRoot>(activeOnly: false) is not { } root) return;
        foreach (var grass in new Each<SpriteRenderer>(trans, Reach.All))
            if (grass.Sprite != null)
                grass.Material.Values.SetFloat("_TexScale", 1 / root.Transform.LocalScale.X / grass.Sprite.Texture.Width);
    }

    /// <summary>
    /// Moves an object evenly to a local position. With change_pos it starts where a move of cost_time seconds would be by now.
    /// </summary>
    public static void SetActionMove(Transform trans, Vector3 scouce_pos, Vector3 target_pos, bool change_pos, float time_left,
        float cost_time)
    {
        if (change_pos)
            trans.LocalPosition = Vector3.Lerp(scouce_pos, target_pos, cost_time == 0 ? 1 : Math.Clamp(1 - time_left / cost_time, 0, 1));
        var move = s_moves.GetOrCreateValue(trans);
        move.Value.Kill();
        move.Value = trans.TweenLocalPosition(target_pos, Math.Max(time_left, 0)).SetEase(Ease.Linear);
    }

    /// <summary>An unknown status counts as idle.</summary>
    public static void SetMonsterStatus(Transform trans, int status)
    {
        if (trans.SceneObject.GetBelow<Animator>() is not { } animator) return;
        var state = Enum.GetName((DRAGON_FIGHT_STATUS)status) ?? nameof(DRAGON_FIGHT_STATUS.monster_idle);
        animator.Play(state);
        if (status == (int)DRAGON_FIGHT_STATUS.monster_die) ZVUtil.Log("play " + state);
    }

    public static SceneObject CreateSphere() => Ball.Create();
}
