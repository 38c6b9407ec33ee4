using Client.Common;
using Engine.Objects;

namespace Client.UI.Framework.Views;

/// <summary>Calls a script in every late step, so that it can refresh a window's blur mask.</summary>
sealed class ViewBaseBefore : Behaviour
{
    public Callback? UpdateKawaseMask;

    public void RegisterFunc(Callback? func) => UpdateKawaseMask = func;

    protected override void LateStep() => UpdateKawaseMask?.Invoke();
}
