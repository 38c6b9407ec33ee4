namespace ZorvGame;

/// <summary>The factories of frame messages by id, for whoever decodes them from bytes.</summary>
sealed class NetManager : ServerSingleton<NetManager>
{
    readonly Dictionary<uint, CreateMessageEvent> m_MsgMgr = [];

    public static NetManager Inst => CreateInstance(false);

    public bool RegNetMessage(uint id, CreateMessageEvent factory)
    {
        if (m_MsgMgr.TryAdd(id, factory)) return true;
        BattleLog.Error($"重复注册消息ID{id}");
        return false;
    }

    public NetMessage? CreateNetMessage(uint id)
    {
        if (m_MsgMgr.TryGetValue(id, out var factory)) return factory();
        BattleLog.Error($"无效消息ID{id}");
        return null;
    }
}
