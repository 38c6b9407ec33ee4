using System.Numerics;
using Engine;

namespace ZorvGame;

/// <summary>
/// Plays rows of the sound table. Voices and UI sounds are removed when they end; any other sound stays until its owner removes it.
/// </summary>
sealed class SoundMgr : ServerSingleton<SoundMgr>
{
    readonly Dictionary<int, SoundEntity> m_dicSoundEntity = [];
    readonly List<int> m_tempListEffect = [];

    public int Count => m_dicSoundEntity.Count;

    public int PlaySound(int soundId, Action<NewEntity>? ready = null) => PlaySound(soundId, Vector3.Zero, ready);

    /// <summary>Returns the entity's handle; 0, without a callback, for a row that is missing or has no known resource.</summary>
    public int PlaySound(int soundId, Vector3 pos, Action<NewEntity>? ready = null)
    {
        if (soundId == 0) return 0;
        if (BattleTables.Sound(soundId) is { } row) return Play(row.ResourceID, pos, row, ready);
        Log.Info("fight", "音效表无此音乐：" + soundId);
        return 0;
    }

    /// <summary>Plays a clip with the type and loop flag of a row.</summary>
    public int Play(int resId, Vector3 pos, SoundCsvData row, Action<NewEntity>? ready = null)
    {
        if (resId == 0 || ResInfosResource.GetResInfo(resId) == null) return 0;
        var info = new EntityBaseInfo
        {
            m_resID = resId, m_soundType = row.type, m_soundLoop = row.Loop, m_vPos = pos, m_ilayer = (int)eEntityLayer.eEL_Sound
        };
        var handle = EntityMgr.Instance.CreateEntity(eEntityType.eSoundEntity, info, ready);
        m_dicSoundEntity[handle] = (SoundEntity)EntityMgr.Instance.GetEnity(handle)!;
        return handle;
    }

    /// <summary>The volume of the sounds of this type that aren't fading out; null if there are none.</summary>
    public float? GetVolumn(SoundType type) =>
        m_dicSoundEntity.Values.LastOrDefault(sound => sound.Type == type && sound.IsInited() && !sound.m_bBgmRemove)?.GetVolumn();

    public void SetVolumn(SoundType type, float volume)
    {
        foreach (var sound in m_dicSoundEntity.Values)
            if (sound.Type == type) sound.SetVolumn(volume);
    }

    /// <summary>Music fades out for two seconds first.</summary>
    public void Remove(int handle)
    {
        if (!m_dicSoundEntity.TryGetValue(handle, out var sound)) return;
        if (sound.m_hid == handle && sound.Type == SoundType.eBG) sound.m_bBgmRemove = true;
        else RemoveLast(handle);
    }

    /// <summary>Removes a sound at once.</summary>
    public void RemoveLast(int handle)
    {
        if (m_dicSoundEntity.Remove(handle)) EntityMgr.Instance.RemoveEntity(handle);
    }

    /// <summary>Also forgets the sounds that have failed to load, or that their owners have removed through EntityMgr.</summary>
    public override void Update(float fTime, float fDTime)
    {
        foreach (var (handle, sound) in m_dicSoundEntity)
        {
            var hasEnded = sound.Type is SoundType.eSpeak or SoundType.eUI && sound.IsInited() && !sound.IsLoop() && !sound.IsPlaying();
            if (hasEnded || sound.m_hid != handle || sound.HasFailed) m_tempListEffect.Add(handle);
        }
        foreach (var handle in m_tempListEffect) RemoveLast(handle);
        m_tempListEffect.Clear();
    }

    public override void Destroy()
    {
        foreach (var handle in m_dicSoundEntity.Keys.ToArray()) RemoveLast(handle);
    }
}
