using System.Numerics;
using Client.Script;
using Client.UI.Framework;
using Client.UI.Widgets.Texts;
using Client.UI.Widgets.Texts.Emoji;
using Engine;
using Engine.Objects;
using Engine.Rays;
using Engine.UI.Meshes;

namespace Client.UI.Kit;

/// <summary>The older kit's label. Each new text passes its emoji provider; a label without emoji drops them.</summary>
sealed class KitLabel : ZVUIImgText, IKitWidget
{
    BoldMarkup _bold;

    public KitLabel()
    {
        RaycastTarget = false;
        EnableEmoji = true;
    }

    [Setting] public int Depth { get => DrawDepth; set => SetDrawDepth(value); }

    /// <summary>Setting it chooses the wrapping, best fit and ellipsis that go with it.</summary>
    [Setting]
    public KitOverflow Overflow
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            HorizontalOverflow = value == KitOverflow.ResizeFreely;
            VerticalOverflow = Resizes;
            BestFit = value == KitOverflow.ShrinkContent;
            BestFitMax = FontSize;
            Ellipsis = value == KitOverflow.CustomEllipsis;
            Fit();
        }
    } = KitOverflow.ClampContent;

    /// <summary>Extra room between lines, in canvas units. A label that resizes freely has none.</summary>
    [Setting] public int SpacingY { get; set; }

    /// <summary>Whether the box collider on this object follows the label's rectangle.</summary>
    [Setting] public bool AutoResizeBoxCollider { get; set; }

    /// <summary>The outline or shadow around the letters.</summary>
    public KitLabelEffect Effect
    {
        get => Get<CopyEffect>() switch
        {
            null => KitLabelEffect.None,
            Outline8 => KitLabelEffect.Outline8,
            Outline => KitLabelEffect.Outline,
            _ => KitLabelEffect.Shadow,
        };
        set
        {
            if (value == Effect) return;
            var color = EffectColor;
            Get<CopyEffect>()?.DestroyNow();
            if (value == KitLabelEffect.Shadow) SceneObject.Add<Shadow>();
            else if (value == KitLabelEffect.Outline) SceneObject.Add<Outline>();
            else if (value == KitLabelEffect.Outline8) SceneObject.Add<Outline8>();
            EffectColor = color;
        }
    }

    public Color EffectColor
    {
        get => Get<CopyEffect>()?.EffectColor ?? field;
        set
        {
            field = value;
            Get<CopyEffect>()?.EffectColor = value;
        }
    } = Color.Black;

    /// <summary>The size that the letters take up, in canvas units.</summary>
    public Vector2 PrintedSize =>
        new(HorizontalOverflow ? PreferredWidth : Math.Min(PreferredWidth, RectTransform.Rect.Width), PreferredHeight);

    /// <summary>Whether the kit's own markup "[b]" is drawn as bold.</summary>
    [Setting] public bool SupportsMarkup { get; set => Change(ref field, value); }

    protected override string Marked => SupportsMarkup && RichText ? _bold.Of(Content) : Content;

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
        if (SpacingY != 0)
            LineSpacing = Overflow == KitOverflow.ResizeFreely ? 1 : 1 + SpacingY / ZVUITextAutoSize.GetSingleLinePreferredHeight(this);
        if (Resizes)
            ZVUIUtils.SetSize(RectTransform, new Vector2(HorizontalOverflow ? PreferredWidth : RectTransform.Rect.Width, PreferredHeight));
        if (AutoResizeBoxCollider && Get<BoxCollider>() is { } box)
        {
            box.Center = new Vector3(RectTransform.Rect.Center, box.Center.Z);
            box.Size = new Vector3(RectTransform.Rect.Size, box.Size.Z);
        }
    }

    /// <summary>Turns the kit's bold markup into tags, and caches the last result.</summary>
    struct BoldMarkup
    {
        string? _raw, _marked;

        public string Of(string raw)
        {
            if (raw != _raw)
            {
                _raw = raw;
                _marked = raw.Replace("[b]", "<b>", StringComparison.Ordinal).Replace("[/b]", "</b>", StringComparison.Ordinal);
            }
            return _marked!;
        }
    }
}
