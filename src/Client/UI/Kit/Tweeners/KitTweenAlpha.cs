using Engine.Drawing;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Client.UI.Kit.Tweeners;

/// <summary>The older kit's tweener of alpha: of the graphic on its object, or else of everything below it.</summary>
sealed class KitTweenAlpha : KitTweener
{
    [Setting] public float From { get; set; } = 1;
    [Setting] public float To { get; set; } = 1;

    protected override void Apply(float share)
    {
        var alpha = float.Lerp(From, To, share);
        if (Get<Graphic>() is { } graphic) graphic.Color = graphic.Color.WithAlpha(alpha);
        else if (Get<SpriteRenderer>() is { } sprite) sprite.Color = sprite.Color.WithAlpha(alpha);
        else if (Transform is RectTransform) SceneObject.GetOrAdd<CanvasGroup>().Alpha = alpha;
    }
}
