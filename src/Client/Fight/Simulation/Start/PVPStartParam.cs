namespace ZorvGame;

/// <summary>The start record, which describes a battle and its heroes. Despite its name, every kind of battle starts from one.</summary>
sealed class PVPStartParam
{
    public readonly GameParam gameParam = new();
    public readonly List<PlayerData> players = [];
    public bool m_isReplay;
    public int playerCount;

    // These two are not part of the byte form.
    public bool m_isTutorial = true;
    public bool m_isLockHP;

    public void Add(PlayerData player)
    {
        players.Add(player);
        playerCount++;
    }

    /// <summary>False if the stream ends before the record does.</summary>
    public bool Read(JGameStream stream)
    {
        if (stream.GetRest() < sizeof(bool) + GameParam.Size + sizeof(int)) return false;
        m_isReplay = stream.ReadBool();
        gameParam.Read(stream);
        playerCount = stream.ReadInt();
        return ReadPlayers(stream);
    }

    /// <summary>Appends as many heroes as playerCount says. False if the stream holds fewer.</summary>
    public bool ReadPlayers(JGameStream stream)
    {
        if (playerCount < 0 || stream.GetRest() < (long)playerCount * PlayerData.GetSize()) return false;
        for (var i = 0; i < playerCount; i++) players.Add(PlayerData.Read(stream));
        return true;
    }

    public void Write(JGameStream stream)
    {
        stream.WriteBool(m_isReplay);
        gameParam.Write(stream);
        stream.WriteInt(playerCount);
        foreach (var player in players) player.Write(stream);
    }
}
