namespace ZorvGame;

/// <summary>A family of messages on the wire. It reads the sub key that follows its root id and makes the empty message.</summary>
class CmdRootBase
{
    public virtual int GetRootId()
    {
        BattleLog.Error("GetRootId方法必须实现");
        return 0;
    }

    public virtual NetMessage? ByteToNetMessage(JGameStream stream)
    {
        BattleLog.Error("ByteToNetMessage方法必须实现");
        return null;
    }
}
