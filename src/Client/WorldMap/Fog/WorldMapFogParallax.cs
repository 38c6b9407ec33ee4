using Engine.Drawing;
using Engine.Objects;
using Engine.Tweens;

namespace Client.WorldMap.Fog;

/// <summary>Tells a stack of fog layers which round dissolves, and how far.</summary>
sealed class WorldMapFogParallax : Component
{
    const float DissolveSeconds = 2;

    static readonly ValueId s_progress = "_TestProgress";

    Renderer?[] baseRenders = [];
    int DissolveIndex = -1;
    Tween _dissolving;

    /// <summary>All that was set, since the layers are only known once the object has been shown.</summary>
    readonly Dictionary<ValueId, float> _values = [];

    /// <summary>The layers. Of each, the first active renderer counts.</summary>
    [Setting] public SceneObject[] baseMap = [];

    public void SetDissolveIndex(int newIndex, bool immediate)
    {
        if (newIndex == DissolveIndex) return;
        DissolveIndex = newIndex;
        _dissolving.Kill();
        SetAll("_TestRoudIndex", newIndex);
        SetAll(s_progress, immediate ? 1 : 0);
        if (!immediate) _dissolving = Tween.Feed(0f, 1f, DissolveSeconds, progress => SetAll(s_progress, progress)).SetOwner(this);
    }

    public void SetWorldScale(float scale) => SetAll("_WorldScale", scale);

    protected override void Awake()
    {
        baseRenders = Array.ConvertAll(baseMap, layer => layer.GetBelow<Renderer>());
        foreach (var (name, value) in _values) Show(name, value);
    }

    void SetAll(ValueId name, float value)
    {
        _values[name] = value;
        Show(name, value);
    }

    void Show(ValueId name, float value)
    {
        foreach (var renderer in baseRenders)
            if (renderer != null) renderer.Properties.SetFloat(name, value);
    }
}
