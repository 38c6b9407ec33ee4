using Client.App;
using Engine.Objects;

namespace Client.Tools;

/// <summary>
/// A debug view of the older kit's idle draw calls. It shows nothing, because the kit draws through the canvas, which keeps none.
/// </summary>
sealed class DebugInfo : Behaviour
{
    protected override void Awake()
    {
        if (Const.IS_RELEASE) Destroy();
    }
}
