using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Kit.Tweeners;

/// <summary>The older kit's tweener of the colour of a graphic or a sprite.</summary>
sealed class KitTweenColor : KitTweener
{
    [Setting] public Color From { get; set; } = Color.White;
    [Setting] public Color To { get; set; } = Color.White;

    protected override void Apply(float share)
    {
        var color = Color.Lerp(From, To, share);
        if (Get<Graphic>() is { } graphic) graphic.Color = color;
        else Get<SpriteRenderer>()?.Color = color;
    }
}
