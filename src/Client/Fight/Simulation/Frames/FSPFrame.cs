namespace ZorvGame;

/// <summary>The input of one logic frame.</summary>
sealed class FSPFrame
{
    public readonly List<NetMessage> vkeys = [];
    public int frameId;

    public bool IsEmpty() => vkeys.Count == 0;

    /// <summary>Compares the ids and the classes of the messages, not their fields.</summary>
    public bool IsEquals(FSPFrame? other) => other?.ToString() == ToString();

    public override string ToString() => $"{{frameId:{frameId}, vkeys:[{string.Join(',', vkeys)}]}}";
}
