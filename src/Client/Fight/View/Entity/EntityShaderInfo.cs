using Engine;

namespace ZorvGame;

/// <summary>
/// The running look of an entity, which is a shader effect such as a fade or a flash. Its strength grows from 0 to 1 in showTime seconds.
/// </summary>
sealed class EntityShaderInfo
{
    public required NewEntity entity;
    public eShaderType type;
    public Color color;
    public float showTime, curTime;

    /// <summary>The look stops running when its time is up. The materials keep its last state.</summary>
    public bool bAutoEnd;

    /// <summary>Called once, when the time is up.</summary>
    public Action? showEnd;
}
