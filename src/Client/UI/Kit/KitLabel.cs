using System.Numerics;
using Client.Script;
using Client.UI.Framework;
using Client.UI.Widgets.Texts;
using Engine.Objects;
using Engine.Rays;

namespace Client.UI.Kit;

/// <summary>The older kit's label. Each new text passes its emoji provider; a label without emoji drops them.</summary>
sealed class KitLabel : ZVUIImgText, IKitWidget
{
    public KitLabel() => (RaycastTarget, EnableEmoji) = (false, true);

    [Setting] public int Depth { get; set; }

    /// <summary>Setting it chooses the wrapping, best fit and ellipsis that go with it.</summary>
    [Setting]
    public KitOverflow Overflow
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            (HorizontalOverflow, VerticalOverflow) = (value == KitOverflow.ResizeFreely, Resizes);
            (BestFit, BestFitMax, Ellipsis) = (value == KitOverflow.ShrinkContent, FontSize, value == KitOverflow.CustomEllipsis);
            Fit();
        }
    } = KitOverflow.ClampContent;

    /// <summary>Extra room between lines, in canvas units. A label that resizes freely has none.</summary>
    [Setting] public int SpacingY { get; set; }

    /// <summary>Whether the box collider on this object follows the label's rectangle.</summary>
    [Setting] public bool AutoResizeBoxCollider { get; set; }

    /// <summary>Null means the default one.</summary>
    public EmojiProvider? OwnEmojiProvider { get; set; }

    public EmojiProvider? EmojiProvider => EnableEmoji ? OwnEmojiProvider ?? DefaultEmojiProvider.instance : null;

    public override string Content
    {
        get => base.Content;
        set
        {
            if ((value ??= "") == base.Content) return;
            base.Content = EmojiProvider?.ConvertNotExistEmoji2Default(value) ?? ZVUtil.FilterEmoji(value);
            Fit();
        }
    }

    bool Resizes => Overflow is KitOverflow.ResizeFreely or KitOverflow.ResizeHeight;

    protected override void OnEnable()
    {
        base.OnEnable();
        Fit();
    }

    void Fit()
    {
        if (!IsOn) return;
        if (SpacingY != 0) LineSpacing = Overflow == KitOverflow.ResizeFreely ? 1 : 1 + SpacingY / ZVUITextAutoSize.GetSingleLinePreferredHeight(this);
        if (Resizes) ZVUIUtils.SetSize(RectTransform, new Vector2(HorizontalOverflow ? PreferredWidth : RectTransform.Rect.Width, PreferredHeight));
        if (AutoResizeBoxCollider && Get<BoxCollider>() is { } box)
            (box.Center, box.Size) = (new Vector3(RectTransform.Rect.Center, box.Center.Z), new Vector3(RectTransform.Rect.Size, box.Size.Z));
    }
}
