using System.Numerics;
using Client.Common;
using Client.Presentation.Quality;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Lighting;
using Engine.Drawing.Painting;
using Engine.Objects;

namespace Client.UI.Facade;

// A scene's fog, its camera rig, and the ground and marches of the world map.
static partial class ZVUINew
{
    /// <summary>
    /// Blends between a near and a far fog. Fog is only for high-level devices, and both near distances at 0 switch it off.
    /// </summary>
    public static void SetWorldMapFog(
        string? nearColor, string? farColor, float nearFogDistanceStart, float nearFogDistanceEnd, float farFogDistanceStart,
        float farFogDistanceEnd, float interpolate)
    {
        Surroundings.Fog = DeviceManager.IsHighLevel() && (nearFogDistanceStart > 0 || nearFogDistanceEnd > 0);
        if (!Surroundings.Fog) return;
        var share = Math.Clamp(interpolate, 0, 1);
        _ = Color.TryParse(nearColor, out var near);
        _ = Color.TryParse(farColor, out var far);
        Surroundings.FogMode = FogMode.Linear;
        Surroundings.FogColor = Color.Lerp(near, far, share);
        Surroundings.FogRange = (float.Lerp(nearFogDistanceStart, farFogDistanceStart, share),
            float.Lerp(nearFogDistanceEnd, farFogDistanceEnd, share));
    }

    /// <summary>Fog is only for high-level devices, and both distances at 0 switch it off.</summary>
    public static void InitSceneFog(string? mFogColor, float mFogDistanceStart, float mFogDistanceEnd) =>
        SetWorldMapFog(mFogColor, mFogColor, mFogDistanceStart, mFogDistanceEnd, mFogDistanceStart, mFogDistanceEnd, 0);

    public static void StaticBatchCombine(SceneObject go) => StaticBatching.Combine(go);

    public static void AddKamrigBrain(Transform? trans, string? path = null)
    {
        RemoveKamrigBrain(trans, path);
        GetTarget(trans, path)?.SceneObject.Add<CameraBrain>();
    }

    /// <summary>Goes through all brains, because one that was removed in this frame is still there.</summary>
    public static void RemoveKamrigBrain(Transform? trans, string? path = null)
    {
        foreach (var brain in new Each<CameraBrain>(GetTarget(trans, path), Reach.Self)) brain.Destroy();
    }

    /// <summary>Does nothing. It exists because scripts call it.</summary>
    public static TweenHandle? ZorvGameClient_TweenNightColor(object? color, float duration) => null;

    /// <summary>Puts trans at a world point, then moves it by offset * scale in its parent's space.</summary>
    public static void SetWorldMarchRoadUITransFollowPos(
        float world_pos_x, float world_pos_y, float world_pos_z, float offset_x, float offset_y, float offset_z, float scale,
        Transform trans)
    {
        trans.Position = new Vector3(world_pos_x, world_pos_y, world_pos_z);
        trans.LocalPosition += new Vector3(offset_x, offset_y, offset_z) * scale;
    }

    /// <summary>Blends the ground tiles to the level of detail endIndex, 0 to 2. startIndex is not used.</summary>
    public static void GlideGroundLodChange(Transform[]? trans, int startIndex, int endIndex, float duration)
    {
        if (trans != null) GroundDetail.Glide(trans, endIndex, duration);
    }
}
