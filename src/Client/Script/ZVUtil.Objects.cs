using System.Numerics;
using Client.App;
using Client.Common;
using Client.Diagnostics;
using Client.Diagnostics.Overlays;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Framework.Handlers;
using Engine.Animating;
using Engine.Animating.Timelines;
using Engine.Drawing;
using Engine.Objects;
using Engine.Particles;

namespace Client.Script;

// Helpers for scene objects.
static partial class ZVUtil
{
    const int TrackedNames = 5;

    public static bool IsGameObjectNull(SceneObject? obj) => obj == null;

    public static bool IsComponentNull(Component? component) => component == null;

    /// <summary>Also true for an object that a pool has released, and that will be destroyed at the end of the frame.</summary>
    public static bool IsTransNull(Transform? trans) => trans == null || trans.SceneObject.Tag == Const.TagToDestroyed;

    /// <summary>Does nothing: a template from a bundle finds its shaders by name.</summary>
    public static void ResetShader(SceneObject? obj) { }

    public static void ResetShader(Material? material) { }

    /// <summary>Counts the transforms of a tree, with its root and its inactive branches.</summary>
    public static int GetTransAllNodeCount(Transform? par_trans)
    {
        if (par_trans == null) Engine.Log.Error(Channel, "FindTrans par_trans null");
        return Util.GetChildCount(par_trans);
    }

    public static void SetContainsNameObjLocalScale(Transform? trans, string name, Vector3 scale)
    {
        foreach (var found in Util.GetAllTransContains(trans, name) ?? []) found.LocalScale = scale;
    }

    /// <summary>Stops the animators of a tree and destroys its particle emitters, for slow devices.</summary>
    public static void SetLowProfile(SceneObject? obj)
    {
        if (obj == null) return;
        foreach (var animator in new Each<Animator>(obj.Transform, Reach.All)) animator.Enabled = false;
        foreach (var emitter in new Each<ParticleEmitter>(obj.Transform, Reach.All)) emitter.DestroyNow();
    }

    public static void SetVerifiedUserName(string userName)
    {
        if (ZVUIManager.root != null) ZVUIManager.root.SceneObject.GetOrAdd<ShowUserName>().SetUserName(userName);
    }

    public static void SetSceneCameraCullingMask(SceneCamera camera, int cullingMask) => camera.eventReceiverMask = cullingMask;

    // ---- animation

    public static void ReStartAnimtor(Transform? parent) => Util.ReStartAnimtor(parent);

    public static float GetAnimtorLength(Transform? parent) => Util.GetAnimtorLength(parent);

    /// <summary>How long a clip plays at its state's speed. Without state_name, the state is named like the clip.</summary>
    public static float GetAnimationClipLength(Animator animator, string clip_name, string? state_name = null)
    {
        var length = animator.Controller?.Clips.LastOrDefault(clip => clip.Name.Trim() == clip_name)?.Length ?? 0;
        var speed = ZVUI.GetAnimatorStateSpeed(animator, string.IsNullOrEmpty(state_name) ? clip_name : state_name);
        return speed > 0 ? length / speed : length;
    }

    /// <summary>Sets the trigger and plays the state of that name. An object without an animator is reported to the server.</summary>
    public static void PlayAnimatorClip(Transform? trans, string name, float normalized_time = 0)
    {
        if (IsMissing(trans)) return;
        if (trans!.Get<Animator>() is { } animator)
        {
            animator.Enabled = true;
            animator.SetTrigger(name);
            animator.Play(name, 0, normalized_time);
            return;
        }
        var report = $"[bugtracker]{name}>";
        for (var i = 0; i < TrackedNames && trans != null; i++, trans = trans.Parent) report += trans.Name + ":";
        LogUtil.OperateLog(report);
    }

    public static void SetAnimatorStatus(Transform? trans, bool status)
    {
        if (!IsMissing(trans)) trans!.Get<Animator>()?.Enabled = status;
    }

    static bool IsMissing(Transform? trans)
    {
        if (trans == null) Debuger.LogError("GetTrans trans null");
        return trans == null;
    }

    public static float GetTimelineDuration(Transform? trans, string? path = null) =>
        (float)(ZVUI.GetTrans(trans, path)?.SceneObject.GetBelow<TimelinePlayer>()?.Duration ?? 0);

    // These two do nothing. They exist because scripts still call them.

    public static void DumpFontTexture() { }

    public static void OpenIosRating() { }
}
