namespace ZorvGame;

/// <summary>One hero of a start record.</summary>
struct PlayerData
{
    /// <summary>Becomes the hero's uid.</summary>
    public long userId;

    /// <summary>The hero's row in the hero table.</summary>
    public int occ;
    public int nHeadIconID;
    public bool bRobot;
    public ushort wCamp;
    public byte[]? szName;

    // The remaining fields are not part of the byte form.
    public int starNum;
    public int curLevel;
    public int mIndex;
    public int[]? skillLv;

    /// <summary>A fixed-point fraction of full health.</summary>
    public long startHPPer;
    public long startEnergy;
    public EnumValueType startEnergyType;
    public Vector2d StartPos;
    public int startDir;
    public int battleIndex;
    public int force;
    public int CampId;

    /// <summary>A model that is on the screen already, for the hero's view to take over.</summary>
    public NewEntity? playerEnt;
    public PropInput[]? propInput;

    public static int GetSize() => 19 + NameField.Size;

    /// <summary>The byte form has no start health, so a hero who is read from it starts with full health.</summary>
    public static PlayerData Read(JGameStream stream) => new()
    {
        userId = stream.ReadLong(),
        occ = stream.ReadInt(),
        nHeadIconID = stream.ReadInt(),
        bRobot = stream.ReadBool(),
        wCamp = stream.ReadUShort(),
        szName = NameField.Read(stream),
        startHPPer = FixedMath.One,
    };

    public readonly void Write(JGameStream stream)
    {
        stream.WriteLong(userId);
        stream.WriteInt(occ);
        stream.WriteInt(nHeadIconID);
        stream.WriteBool(bRobot);
        stream.WriteUShort(wCamp);
        stream.Write(szName ?? NameField.From(""));
    }

    public readonly string GetName() => NameField.ToText(szName);

    public void SetName(string? name) => szName = NameField.From(name);

    /// <summary>Takes a name that is UTF-8 already. A length outside 1 to 32 is ignored.</summary>
    public void ReadName(byte[] bytes, int len)
    {
        if (len is < 1 or > NameField.Size) return;
        szName = new byte[NameField.Size];
        bytes.AsSpan(0, Math.Min(len, bytes.Length)).CopyTo(szName);
    }
}
