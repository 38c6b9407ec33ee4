using System.Numerics;
using Engine;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Layout;

namespace Client.UI.Kit;

/// <summary>The older kit's floating text: each added label rises from this object, fades and is removed.</summary>
sealed class KitHudText : Behaviour
{
    const float Rise = 60, FadeSeconds = 0.5f;

    [Setting] public int FontSize { get; set; } = 20;

    /// <summary>Applies to the labels that are showing, and to later ones.</summary>
    [Setting]
    public KitLabelEffect Effect
    {
        get;
        set
        {
            field = value;
            if (!IsOn) return;
            for (var i = 0; i < Transform.ChildCount; i++) Transform.Child(i).Get<KitLabel>()?.Effect = value;
        }
    }

    /// <param name="stay">The seconds before the label begins to fade.</param>
    public KitLabel Add(string text, Color color, float stay)
    {
        var rect = RectTransform.Create("label", Transform);
        rect.SceneObject.Layer = SceneObject.Layer;
        var label = rect.SceneObject.Add<KitLabel>();
        label.FontSize = FontSize;
        label.Color = color;
        label.Overflow = KitOverflow.ResizeFreely;
        label.Effect = Effect;
        label.Content = text;
        rect.TweenAnchoredPosition(new Vector2(0, Rise), stay + FadeSeconds);
        label.TweenAlpha(0, FadeSeconds).SetDelay(stay).OnComplete(rect.SceneObject.Destroy);
        return label;
    }
}
