namespace ZorvGame;

/// <summary>A player's record that has three skins in place of a hero class.</summary>
sealed class PlayerDataSolo
{
    public long userId;
    public int[] szSkinID = [];
    public int nHeadIconID;
    public bool bRobot;
    public ushort wCamp;
    public byte[] szName = [];

    public static int GetSize() => 27 + NameField.Size;

    public static PlayerDataSolo Read(JGameStream stream) => new()
    {
        userId = stream.ReadLong(),
        szSkinID = [stream.ReadInt(), stream.ReadInt(), stream.ReadInt()],
        nHeadIconID = stream.ReadInt(),
        bRobot = stream.ReadBool(),
        wCamp = stream.ReadUShort(),
        szName = NameField.Read(stream),
    };

    public string GetName() => NameField.ToText(szName);
}
