/*
 * Forwards the battle logic's calls to the view classes and managers that carry them out, and
 * keeps no state of its own. The logic receives new views as base types and hands them back with
 * later calls, where most methods cast to the concrete class; a view of the wrong kind then
 * throws. Calls that animate or scale a creature go through the view's first entity and do nothing
 * while it is missing. Effects and sounds are known to the logic only by integer handles.
 */
using System.Numerics;
using Engine.Tweens;

namespace ZorvGame;

/// <summary>
/// The presentation that players see. It passes the battle logic's calls on to the views, effects, sounds and the camera.
/// </summary>
sealed class BattleViews : IBattleViews
{
    const float FadeSeconds = 1;

    static CViewObjectMgr Views => CViewObjectMgr.Instance;

    // ---- the scene

    public CViewBase CreateSceneView() => Views.Create<CViewScene>();

    /// <summary>
    /// Expects the view that CreateSceneView returned; the other scene calls make the same cast.
    /// </summary>
    public void LoadScene(CViewBase scene, int sceneId, Action? loaded, int[]? heroIds, int[]? monsterIds, bool earlyCallback) =>
        ((CViewScene)scene).Create(sceneId, loaded, heroIds, monsterIds, earlyCallback);

    public byte[]? GetStaticData(CViewBase scene) => ((CViewScene)scene).GetStaticData();

    public byte[]? GetHeightData(CViewBase scene) => ((CViewScene)scene).GetHeightData();

    public void SetBgm(CViewBase scene, bool play) => ((CViewScene)scene).SetBgm(play);

    /// <summary>
    /// HideMask is handed over as a callback, not called here.
    /// </summary>
    public void FadeOutMask() => MaskMgr.Instance.ShowFadeOutEffect(MaskMgr.Instance.HideMask, FadeSeconds);

    // ---- creatures

    public CViewObject CreateCreatureView() => Views.Create<CViewCreature>();

    /// <summary>
    /// A null model selects the overload that takes only the creature's info; otherwise the given
    /// entity is passed along with it.
    /// </summary>
    public void LoadCreature(CViewObject view, MtCreatureInfo info, NewEntity? model, Action? loaded)
    {
        if (model == null) ((CViewCreature)view).Create(info, loaded);
        else ((CViewCreature)view).Create(info, model, loaded);
    }

    public void SetAccelerate(CViewObject view, float factor) => ((CViewCreature)view).SetAccelerate(factor);

    public void SetBarrierData(CViewObject view, Vector3 pos, float dir, Vector3 scale) =>
        ((CViewCreature)view).SetBarrierData(pos, dir, scale);

    /// <summary>
    /// Returns 0 when the index is past the end of the view's list or the entity has been removed,
    /// so callers must read 0 as "no entity".
    /// </summary>
    public int GetHId(CViewObject view, int index) => view.GetEnt(index)?.m_hid ?? 0;

    /// <summary>
    /// Describes the main entity, at index 0, and gives 0 when there is none.
    /// </summary>
    public int GetModelID(CViewObject view) => view.GetEnt(0)?.m_entityInfo.m_resID ?? 0;

    public void SetShow(CViewObject view, bool active, bool stop) => ((CViewCreature)view).SetShow(active);

    public void PlayAnima(CViewObject view, int animationId, bool flag = true) => Model(view)?.PlayAnima(animationId, null, flag);

    public void SetBool(CViewObject view, string parameter, bool value) => Model(view)?.SetBool(parameter, value);

    public void SetInt(CViewObject view, string parameter, int value) => Model(view)?.SetInt(parameter, value);

    public void SetTrigger(CViewObject view, string parameter) => Model(view)?.SetTrigger(parameter);

    public void ReplaceSkillAnimId(CViewObject view, int skillId, int animationId) => Model(view)?.ReplaceSkillAnimId(skillId, animationId);

    public void SetSupportedHitAnims(CViewObject view, ReadOnlySpan<int> animationIds) => Model(view)?.SetSupportedHitAnims(animationIds);

    /// <summary>
    /// One number serves all three axes, and linear easing keeps the change even over the given
    /// seconds. Without a model or its transform, no tween starts.
    /// </summary>
    public void ScaleModel(CViewObject view, float scale, float seconds) =>
        Model(view)?.m_transform?.TweenScale(new Vector3(scale), seconds).SetEase(Ease.Linear);

    /// <summary>
    /// The assignment is skipped if the model, its transform or the named child is missing, so a
    /// model without that part is no error.
    /// </summary>
    public void ShowModelPart(CViewObject view, string child, bool show) =>
        Model(view)?.m_transform?.Find(child)?.SceneObject.Active = show;

    // ---- skills

    public CViewObject CreateSkillView(eSkillShowType type) => type switch
    {
        eSkillShowType.SingleBullet => Views.Create<CViewSkillSingleBullet>(),
        eSkillShowType.MultiBullet => Views.Create<CViewSkillMultiBullet>(),
        eSkillShowType.Area => Views.Create<CViewSkillAoe>(),
        eSkillShowType.Curve => Views.Create<CViewSkillCurve>(),
        eSkillShowType.DelayBullet => Views.Create<CViewSkillDelayBullet>(),
        _ => Views.Create<CViewSkillBase>(),
    };

    /// <summary>
    /// The cast fits whatever CreateSkillView returns, since its fallback creates a plain
    /// CViewSkillBase.
    /// </summary>
    public void SetSkillDuration(CViewObject skill, int milliseconds) => ((CViewSkillBase)skill).SetSkillDuration(milliseconds);

    public void AimSkill(CViewObject skill, Vector3 startPos, Vector3 dir) => ((CViewSkillBase)skill).Aim(startPos, dir);

    /// <summary>
    /// Unlike its neighbours, this tests the type instead of demanding it: a skill that isn't a
    /// CViewSkillSingleBullet is left alone.
    /// </summary>
    public void StopBullet(CViewObject skill) => (skill as CViewSkillSingleBullet)?.StopMove();

    public void BreakOffSkill(CViewObject skill) => ((CViewSkillBase)skill).BreakOff();

    // ---- effects and sounds

    public int CreateEffect(int effectId, Vector3 pos, Vector3 rotation, float seconds = 0, float scale = 1, Action<int>? loaded = null) =>
        CEffectMgr.Instance.Create(effectId, pos, rotation, seconds, scale, WithHandle(loaded));

    /// <summary>
    /// Passes on the view's main entity, which is null if the view has none or it has been removed.
    /// </summary>
    public int CreateEffect(int effectId, CViewObject view, int bindType, float scale = 1, Action<int>? loaded = null) =>
        CEffectMgr.Instance.Create(effectId, view.GetEnt(0), bindType, WithHandle(loaded), scale);

    /// <summary>
    /// The handle is looked up anew at each call, and one that no longer has an entity is ignored.
    /// </summary>
    public void ShapeEffect(int handle, Vector3 scale, Vector3 rotation)
    {
        if (EntityMgr.Instance.GetEnity(handle) is not { } effect) return;
        effect.SetScale(scale);
        effect.SetDirection(rotation);
    }

    /// <summary>
    /// Takes a forward direction, which Facing.Along converts for SetRot, whereas ShapeEffect
    /// passes its rotation on unchanged. A handle without an entity is ignored here too.
    /// </summary>
    public void PlaceEffect(int handle, Vector3 pos, Vector3 forward)
    {
        if (EntityMgr.Instance.GetEnity(handle) is not { } effect) return;
        effect.SetPos(pos);
        effect.SetRot(Facing.Along(forward));
    }

    public void DestroyEffect(int handle) => CEffectMgr.Instance.Destroy(handle);

    /// <summary>
    /// Leaving out the position passes the zero vector, not a "no position" marker.
    /// </summary>
    public int PlaySound(int soundId, Vector3 pos = default) => SoundMgr.Instance.PlaySound(soundId, pos);

    public void RemoveSound(int handle) => SoundMgr.Instance.Remove(handle);

    // ---- the camera

    public void FollowWithCamera(CViewObject hero) => CameraMgr.Instance.InitCamera((CViewCreature)hero);

    public void SetCameraOffset(Vector3? offset) => CameraMgr.Instance.CameraOffset = offset;

    public void SetPerspective(bool isPerspective) => CameraMgr.Instance.SetPerspective(isPerspective);

    public void PlayEnterShoot() => CameraMgr.Instance.PlayEnterShoot(immediately: false);

    public void PlayExitShoot() => CameraMgr.Instance.PlayExitShoot(immediately: false);

    /// <summary>
    /// Gives null both for a missing entity and for one that isn't a BattleEntity, which is why
    /// callers use "?." on the result.
    /// </summary>
    static BattleEntity? Model(CViewObject view) => view.GetEnt(0) as BattleEntity;

    /// <summary>
    /// Reduces the loaded entity to its handle, which ShapeEffect, PlaceEffect and DestroyEffect
    /// accept later. A null callback stays null, because a wrapper around it would throw once the
    /// effect had loaded.
    /// </summary>
    static Action<NewEntity>? WithHandle(Action<int>? loaded) => loaded == null ? null : entity => loaded(entity.m_hid);
}
