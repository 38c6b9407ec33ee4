namespace ZorvGame;

/// <summary>The message that starts a battle.</summary>
sealed class FspPlayerData() : NetMessage(FspGameKey.FspPlayerData)
{
    const int HeaderSize = GameParam.Size + sizeof(ushort) + 2 * sizeof(int);

    /// <summary>The data length also counts the root id and the sub key, which are read before FromByte.</summary>
    const int KeysSize = 4;

    public readonly PVPStartParam startParam = new();
    public ushort nGameState;
    public int nControlFrameID;

    /// <summary>The request of a card battle; not part of the byte form.</summary>
    public FGBattleInput? input;

    public static NetMessage CreateMessage() => new FspPlayerData();

    public override bool FromByte(JGameStream stream)
    {
        if (stream.GetRest() < HeaderSize) return false;
        startParam.gameParam.Read(stream);
        nGameState = stream.ReadUShort();
        nControlFrameID = stream.ReadInt();
        startParam.playerCount = stream.ReadInt();
        return m_uDataLenght == KeysSize + HeaderSize + (long)startParam.playerCount * PlayerData.GetSize()
            && startParam.ReadPlayers(stream);
    }

    public override bool OnRecv()
    {
        var logic = GameServerManager.Instance;
        if (UtilFGNotifyLua.tpsBattleType == EnumTPSBattleType.PVP) logic.StartArena(startParam, input);
        else logic.Start(startParam);
        logic.GameInitState = (GameServerState)nGameState;
        logic.ControlFrameID = nControlFrameID;
        return true;
    }
}
