namespace ZorvGame;

/// <summary>An input or control event of a battle, delivered at the start of the frame for which it was queued.</summary>
abstract class NetMessage
{
    /// <summary>How many messages have been made.</summary>
    public static int s_messageId;

    public readonly uint m_uID;

    /// <summary>Set by whoever decodes the message, before FromByte; 0 for messages made in the client.</summary>
    public ushort m_uDataLenght;
    public int m_uMsgLenght;
    public bool m_NeedCrypter = true;

    protected NetMessage(FspGameKey key)
    {
        m_uID = (uint)key;
        s_messageId++;
    }

    /// <summary>Reads the little-endian byte form. False if the data is too short or doesn't fit.</summary>
    public abstract bool FromByte(JGameStream stream);

    public abstract bool OnRecv();

    public virtual void DebugMessage(out string text) => text = $"{this} id:{m_uID} data length:{m_uDataLenght} length:{m_uMsgLenght}";

    public override string ToString() => GetType().Name;

    protected static EThingType ReadKind(JGameStream stream)
    {
        stream.ReadByte(out var kind);
        return (EThingType)kind;
    }

    protected static Vector2d ReadVector(JGameStream stream) => new(stream.ReadFloat(), stream.ReadFloat());
}
