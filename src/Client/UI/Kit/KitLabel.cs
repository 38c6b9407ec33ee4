using Engine.Objects;
using Engine.UI.Texts;

namespace Client.UI.Kit;

/// <summary>The older kit's label.</summary>
sealed class KitLabel : Text, IKitWidget
{
    public KitLabel() => RaycastTarget = false;

    [Setting] public int Depth { get => DrawDepth; set => DrawDepth = value; }
}
