namespace ZorvGame;

/// <summary>The part of a start record that describes the battle itself.</summary>
sealed class GameParam
{
    public const int Size = 17;

    /// <summary>Below 1 the battle runs locally; otherwise a server sends its frames.</summary>
    public int id;
    public int mapId;
    public int randSeed;
    public int authId;
    public byte bAidifficult;

    /// <summary>Not part of the byte form.</summary>
    public bool bPlayerLockHP;

    public void Read(JGameStream stream)
    {
        id = stream.ReadInt();
        mapId = stream.ReadInt();
        randSeed = stream.ReadInt();
        authId = stream.ReadInt();
        stream.ReadByte(out bAidifficult);
    }

    public void Write(JGameStream stream)
    {
        stream.WriteInt(id);
        stream.WriteInt(mapId);
        stream.WriteInt(randSeed);
        stream.WriteInt(authId);
        stream.WriteByte(bAidifficult);
    }
}
