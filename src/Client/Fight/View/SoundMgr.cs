using Engine;

namespace ZorvGame;

/// <summary>Plays rows of the sound table.</summary>
sealed class SoundMgr : ServerSingleton<SoundMgr>
{
    /// <summary>Answers the entity's handle; 0, without a callback, for a row that is missing or has no known resource.</summary>
    public int PlaySound(int soundId, Action<NewEntity>? ready)
    {
        var row = CsvMgr.Instance.GetCsv<CsvSoundCfg>(eAllCSV.eAC_CsvSoundCfg).GetData(soundId);
        if (row == null && soundId != 0) Log.Error("fight", "音效表无此音乐：" + soundId);
        if (row is not { ResourceID: > 0 } || ResInfosResource.GetResInfo(row.ResourceID) == null) return 0;
        var handle = EntityMgr.Instance.CreateEntity(eEntityType.eSoundEntity, new EntityBaseInfo { m_resID = row.ResourceID }, ready);
        (EntityMgr.Instance.GetEnity(handle) as SoundEntity)?.Loop = row.Loop;
        return handle;
    }
}
