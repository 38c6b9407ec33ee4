using Engine.Objects;

namespace Client.UI.Facade;

/// <summary>Clipping effects to the masks above them.</summary>
static partial class ZVUINew
{
    /// <summary>Effects aren't clipped yet, so it does nothing.</summary>
    public static void UpdateClip(Transform? trans) { }
}
