using System.Numerics;

namespace ZorvGame;

/// <summary>The payload of the event MiniMapInfo.</summary>
sealed class MiniMapObjectInfo
{
    static MiniMapObjectInfo? info;

    public long uid;
    public int ObjectType;
    public MiniMapEvent eventType;

    /// <summary>In logic units.</summary>
    public Vector2 curPos;

    /// <summary>One payload that all senders can reuse.</summary>
    public static MiniMapObjectInfo GetInstance() => info ??= new MiniMapObjectInfo();
}
