using System.Numerics;
using System.Text;

namespace ZorvGame;

/// <summary>
/// Plays rows of the effect table, and ends them when their time is up. Each Create returns the handle of the effect's entity, or 0 if
/// nothing was made. Rotations are Euler angles in degrees.
/// </summary>
sealed class CEffectMgr : ServerSingleton<CEffectMgr>
{
    readonly Dictionary<int, CEffect> m_mapEffect = [];
    readonly List<CEffect> m_tempListEffect = [];
    readonly Dictionary<CEffect, NewEntity> m_followPos = [];

    public int Count => m_mapEffect.Count;

    public int Create(int effectId, Vector3 pos, Vector3 rotation, Action<NewEntity>? ready = null) =>
        Create(effectId, pos, rotation, 0, 1, ready);

    /// <param name="lifeTime">Seconds; 0 or less takes the row's.</param>
    public int Create(int effectId, Vector3 pos, Vector3 rotation, float lifeTime, float scale, Action<NewEntity>? ready = null)
    {
        if (FindRow(effectId) is not { } row) return 0;
        var info = new EntityBaseInfo { m_vPos = pos, m_vRotate = rotation, m_vScale = new Vector3(scale) };
        return Add(row, info, lifeTime, ready).Handle;
    }

    public int Create(int effectId, NewEntity? model, int bindType, Action<NewEntity>? ready = null, float scale = 1) =>
        Create(effectId, model, SBindPont.GetBindPont(bindType), ready, scale);

    /// <summary>Binds the effect to a bone of a battle model. Without such a bone it stays where the model is now.</summary>
    public int Create(int effectId, NewEntity? model, string? bindPoint, Action<NewEntity>? ready = null, float scale = 1)
    {
        if (model == null || FindRow(effectId) is not { } row) return 0;
        var bone = (model as BattleEntity)?.GetBone(bindPoint);
        var info = new EntityBaseInfo
        {
            m_vScale = new Vector3(scale), m_parent = bone, m_vPos = bone != null ? bone.Position : model.GetPos()
        };
        if (bone == null) info.m_vRotate = model.GetRotate();
        var effect = Add(row, info, 0, ready);
        if (bone != null) effect.BindTo((BoneEntity)model);
        return effect.Handle;
    }

    /// <summary>Makes an effect that follows a model without turning with it. For the follow types, see CEffect.</summary>
    public int CreateByCreaturePos(int effectId, NewEntity? model, int followType, Action<NewEntity>? ready = null)
    {
        if (effectId == 0 || model is not BoneEntity boned || BattleTables.Effect(effectId) is not { resId: not 0 } row) return 0;
        var effect = Add(row, new EntityBaseInfo { m_vPos = FollowedPoint(model, followType) }, 0, ready);
        effect.m_followType = followType;
        effect.BindTo(boned);
        m_followPos[effect] = model;
        return effect.Handle;
    }

    public CEffect? GetEffect(int handle) => m_mapEffect.GetValueOrDefault(handle);

    /// <summary>Does nothing if the effect has ended already.</summary>
    public void Destroy(int handle)
    {
        if (!m_mapEffect.Remove(handle, out var effect)) return;
        m_followPos.Remove(effect);
        effect.Destory();
    }

    public override void Update(float fTime, float fDTime)
    {
        foreach (var effect in m_mapEffect.Values)
        {
            if (effect.IsFinish()) m_tempListEffect.Add(effect);
            else effect.Update(fTime, fDTime);
        }
        foreach (var effect in m_tempListEffect) Destroy(effect.Handle);
        m_tempListEffect.Clear();

        foreach (var (effect, model) in m_followPos) effect.m_ent.SetPos(FollowedPoint(model, effect.m_followType));
    }

    public override void Destroy()
    {
        foreach (var handle in m_mapEffect.Keys.ToArray()) Destroy(handle);
    }

    /// <summary>A debug text of the playing effects.</summary>
    public string GetEffectInfo()
    {
        var text = new StringBuilder($" 数量[{Count}]:\n");
        foreach (var (n, entity) in m_mapEffect.Values.Select(static effect => effect.m_ent).Index())
            text.Append(entity.m_object != null
                ? $"{n}.{entity.m_object.Name}\n"
                : $"{n}.当前特效的object为空了 {entity.m_entityInfo.m_strName}\n");
        return text.ToString();
    }

    static Vector3 FollowedPoint(NewEntity model, int followType) =>
        model.GetPos() + new Vector3(0, followType == CEffect.FollowFeet ? 0 : model.m_headPos, 0);

    /// <summary>Null if there is nothing to play. Only an id without a row is an error.</summary>
    static EffectCsvData? FindRow(int effectId)
    {
        if (effectId == 0) return null;
        var row = BattleTables.Effect(effectId);
        if (row == null) Debuger.LogError("", "找不到特效{0}", effectId);
        return row is { resId: not 0 } ? row : null;
    }

    CEffect Add(EffectCsvData row, EntityBaseInfo info, float lifeTime, Action<NewEntity>? ready)
    {
        var effect = new CEffect(row, info, lifeTime, ready);
        m_mapEffect[effect.Handle] = effect;
        return effect;
    }
}
