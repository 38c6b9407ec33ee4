using Client.Common;
using Engine.Objects;

namespace Client.UI.Widgets.Lists;

/// <summary>Lets a pooled object send itself back, once.</summary>
sealed class ZVUIPoolItem : Behaviour
{
    string key = "";
    Callback<string, Transform>? onReturn;

    public bool isDestroy { get; private set; }

    public void Init(string key, Callback<string, Transform>? onReturn)
    {
        this.key = key;
        this.onReturn = onReturn;
    }

    public void Return()
    {
        var callback = onReturn;
        onReturn = null;
        if (!isDestroy) callback?.Invoke(key, Transform);
    }

    protected override void OnDestroy() => isDestroy = true;
}
