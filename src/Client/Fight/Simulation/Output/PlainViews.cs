/*
 * Answers the battle logic's requests for views without drawing anything. The views it makes refer
 * back to this object, so their commands reach Listener, while positions and speeds stay in their
 * movement records. Creatures count as loaded at once, and a scene does too unless LoadFrames
 * delays it through the host's routine. Requests about models, effects, sounds and the camera do
 * nothing or return 0, and a subclass can override the virtual ones.
 */
using System.Collections;
using System.Numerics;

namespace ZorvGame;

/// <summary>The presentation of a battle that has no models: for headless runs, plots, tests and benchmarks.</summary>
class PlainViews : IBattleViews
{
    /// <summary>Called with every command of every view. The command is valid only during the call.</summary>
    public Action<PlainView, IFspCmdType>? Listener { get; set; }

    /// <summary>The walk grid of every scene; null for a field without walls.</summary>
    public byte[]? StaticData { get; set; }
    public byte[]? HeightData { get; set; }

    /// <summary>How many engine frames a scene takes to load. With 0, or without a host, it loads at once.</summary>
    public int LoadFrames { get; set; }

    public virtual CViewBase CreateSceneView() => new PlainView(this, eMtType.MtScene);

    /// <summary>
    /// The scene, the id lists and earlyCallback play no part here; only LoadFrames and the
    /// presence of a host decide when the callback runs.
    /// </summary>
    public virtual void LoadScene(CViewBase scene, int sceneId, Action? loaded, int[]? heroIds, int[]? monsterIds, bool earlyCallback)
    {
        if (LoadFrames > 0 && Client.Inst() is { } host) host.StartRoutine(LoadSlowly(loaded));
        else loaded?.Invoke();
    }

    /// <summary>
    /// Hands out the same array for each scene without copying it, so a caller that writes to it
    /// changes StaticData as well.
    /// </summary>
    public virtual byte[]? GetStaticData(CViewBase scene) => StaticData;

    public virtual byte[]? GetHeightData(CViewBase scene) => HeightData;

    /// <summary>
    /// Made anew for each call, unlike the pooled skill views, so a listener may keep it.
    /// </summary>
    public CViewObject CreateCreatureView() => new PlainView(this, eMtType.MtCreature);

    /// <summary>
    /// The view must come from CreateCreatureView or be another PlainView, or the cast throws. The
    /// given model is not taken over.
    /// </summary>
    public void LoadCreature(CViewObject view, MtCreatureInfo info, NewEntity? model, Action? loaded)
    {
        ((PlainView)view).Creature = info;
        // The record has to exist before the callback runs: without it GetPos(0) would throw, and
        // SetPos would be ignored.
        view.AddMoveInfo(new MtBaseMoveInfo());
        loaded?.Invoke();
    }

    /// <summary>
    /// The rented view starts with one holder, the caller, and with no movement records; each
    /// bullet needs its own AddMoveInfo. Show types without a case of their own become
    /// MtSkill_Base.
    /// </summary>
    public CViewObject CreateSkillView(eSkillShowType type) => PlainSkillView.Rent(this, type switch
    {
        eSkillShowType.SingleBullet => eMtType.MtSkill_SingleBullet,
        eSkillShowType.MultiBullet => eMtType.MtSkill_MultiBullet,
        eSkillShowType.Area => eMtType.MtSkill_Aoe,
        eSkillShowType.DelayBullet => eMtType.MtSkill_DelayBullet,
        _ => eMtType.MtSkill_Base,
    });

    // Without models, effects, sounds and a camera, the rest has nothing to act on.

    public virtual void SetBgm(CViewBase scene, bool play) { }
    public virtual void FadeOutMask() { }
    public void SetAccelerate(CViewObject view, float factor) { }
    public void SetBarrierData(CViewObject view, Vector3 pos, float dir, Vector3 scale) { }
    /// <summary>
    /// 0 is the interface's handle for nothing made.
    /// </summary>
    public int GetHId(CViewObject view, int index) => 0;
    public int GetModelID(CViewObject view) => 0;
    public void SetShow(CViewObject view, bool active, bool stop) { }
    public void PlayAnima(CViewObject view, int animationId, bool flag = true) { }
    public void SetBool(CViewObject view, string parameter, bool value) { }
    public void SetInt(CViewObject view, string parameter, int value) { }
    public void SetTrigger(CViewObject view, string parameter) { }
    public void ReplaceSkillAnimId(CViewObject view, int skillId, int animationId) { }
    public void SetSupportedHitAnims(CViewObject view, ReadOnlySpan<int> animationIds) { }
    public void ScaleModel(CViewObject view, float scale, float seconds) { }

    public void ShowModelPart(CViewObject view, string child, bool show) { }

    public void SetSkillDuration(CViewObject skill, int milliseconds) { }
    public void AimSkill(CViewObject skill, Vector3 startPos, Vector3 dir) { }
    public void StopBullet(CViewObject skill) { }
    public void BreakOffSkill(CViewObject skill) { }
    /// <summary>
    /// The loaded callback is dropped, not called, since no effect ever loads. A caller must
    /// therefore not wait for it to go on.
    /// </summary>
    public virtual int CreateEffect(int effectId, Vector3 pos, Vector3 rotation, float seconds = 0, float scale = 1,
        Action<int>? loaded = null) => 0;
    public virtual int CreateEffect(int effectId, CViewObject view, int bindType, float scale = 1, Action<int>? loaded = null) => 0;
    public void ShapeEffect(int handle, Vector3 scale, Vector3 rotation) { }
    public virtual void PlaceEffect(int handle, Vector3 pos, Vector3 forward) { }
    public virtual void DestroyEffect(int handle) { }
    public int PlaySound(int soundId, Vector3 pos = default) => 0;
    public void RemoveSound(int handle) { }
    public void FollowWithCamera(CViewObject hero) { }
    public void SetCameraOffset(Vector3? offset) { }
    public void SetPerspective(bool isPerspective) { }
    public void PlayEnterShoot() { }
    public void PlayExitShoot() { }

    IEnumerator LoadSlowly(Action? loaded)
    {
        // With LoadFrames at 3 it yields three times, and the callback runs when the routine is
        // resumed after the third. The property is read again at each step, so changing it during
        // a load moves the end.
        for (var frame = 0; frame < LoadFrames; frame++) yield return null;
        loaded?.Invoke();
    }
}
