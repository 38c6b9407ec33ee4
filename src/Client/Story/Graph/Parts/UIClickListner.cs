using Client.Common;
using Client.UI.Framework.Handlers;
using Engine.Objects;
using Engine.UI.Pointers;

namespace Client.Story.Graph.Parts;

/// <summary>Calls back on a click. It can pass presses and clicks on to what lies behind its panel, as a guide's hand needs.</summary>
sealed class UIClickListner : Behaviour, IPointerClickHandler, IPointerDownHandler, IPointerUpHandler
{
    Action? successCb;

    [Setting] public bool PassEventDown { get; set; }

    /// <summary>The panel whose own objects get nothing passed on.</summary>
    [Setting] public Transform? root { get; set; }

    public void SetCallBack(Action? callback) => successCb = callback;

    public void SetRoot(Transform? panel) => root = panel;

    /// <summary>Whether child is the parent, or lies below it.</summary>
    public static bool CheckIsChild(Transform? child, Transform? parent) => Util.IsChild(parent, child);

    public void OnPointerClick(PointerEvent e)
    {
        successCb?.Invoke();
        PassOn<IPointerClickHandler>(e, static (handler, e) => handler.OnPointerClick(e));
    }

    public void OnPointerDown(PointerEvent e) => PassOn<IPointerDownHandler>(e, static (handler, e) => handler.OnPointerDown(e));

    public void OnPointerUp(PointerEvent e) => PassOn<IPointerUpHandler>(e, static (handler, e) => handler.OnPointerUp(e));

    void PassOn<T>(PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        if (!PassEventDown || root == null) return;
        using var hits = PointerRelay.HitsUnder(e);
        var behind = hits.Items.Select(hit => hit.SceneObject).SkipWhile(hit => hit != SceneObject).Skip(1)
            .FirstOrDefault(hit => !CheckIsChild(hit?.Transform, root));
        if (behind != null) PointerRelay.Pass(SceneObject, behind, e, call);
    }
}
