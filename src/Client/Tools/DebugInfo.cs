using Client.App;
using Engine.Objects;

namespace Client.Tools;

/// <summary>The place for a list of the older kit's idle draw calls. The kit draws through the canvas, which keeps none, so it shows nothing.</summary>
sealed class DebugInfo : Behaviour
{
    protected override void Awake()
    {
        if (Const.IS_RELEASE) Destroy();
    }
}
