using System.Numerics;
using Client.UI.Widgets.Small;
using Engine;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Pointers;
using Engine.UI.Texts;

namespace ZorvGame;

delegate void DelegateUIRichTextEvent(string argument);

/// <summary>
/// Shows the fight game's markup (UIRichTextParser), with links and emoji. It lays its text out at once when a property changes.
/// Lines break at any character, and all lengths are in canvas units.
/// </summary>
sealed partial class UIRichText : GlyphGraphic, ILayoutElement, IPreferredTextWidth,
    IPointerClickHandler, IPointerDownHandler, IPointerUpHandler, IBeginDragHandler, IEndDragHandler
{
    public enum HorizontalWrapMode { Wrap, Overflow }

    public enum VerticalWrapMode { Truncate, Overflow }

    [Setting] string m_Text = "";
    [Setting] Font? m_Font;
    [Setting] int m_FontSize = 28;
    [Setting] float m_LineHeght = 40;
    [Setting] float m_LineSpacing;
    [Setting] float m_OffCharX = 8;
    [Setting] int m_MaxChars = 1000;
    [Setting] bool m_IsCustomWidthToNewLine;
    [Setting] float m_CustomWidthToNewLine = 100;
    [Setting] bool m_IsNeedOutLine;
    [Setting] Color32 m_OutLineColor = new(0, 0, 0);
    [Setting] Color32 m_TColor = new(0, 0, 0);
    [Setting] bool m_IsAutoAdaptiveWidthHeight;
    [Setting] HorizontalWrapMode m_HorizontalOverflow;
    [Setting] VerticalWrapMode m_VerticalOverflow = VerticalWrapMode.Overflow;
    [Setting] TextAnchor m_Alignment;
    [Setting] bool m_EnableRichText = true;

    readonly List<UIRichTextRes> m_richReses = [];
    string m_ParsedText = "";
    Dictionary<int, RtfParsedItem> m_ParsedDict = [];
    bool m_IsDrag;

    /// <summary>Gets the argument of a link that was clicked.</summary>
    public DelegateUIRichTextEvent? onLinkClick { get; set; }

    public string text { get => m_Text; set => Reparse(ref m_Text, value ?? ""); }

    /// <summary>The number of source characters that are kept. Tags count too.</summary>
    public int maxChars { get => m_MaxChars; set => Reparse(ref m_MaxChars, Math.Max(value, 0)); }

    /// <summary>When false, tags show as plain text.</summary>
    public bool enableRichText { get => m_EnableRichText; set => Reparse(ref m_EnableRichText, value); }

    /// <summary>The colour outside colour tags. Graphic.Color has no effect on this graphic.</summary>
    public Color m_color { get => m_TColor; set => Relay(ref m_TColor, value); }

    public Font? font { get => m_Font; set => Relay(ref m_Font, value); }
    public int fontSize { get => m_FontSize; set => Relay(ref m_FontSize, Math.Max(value, 1)); }

    /// <summary>The least height of a line.</summary>
    public float lineHeght { get => m_LineHeght; set => Relay(ref m_LineHeght, value); }
    public float lineSpacing { get => m_LineSpacing; set => Relay(ref m_LineSpacing, value); }

    /// <summary>The space after each character and emoji.</summary>
    public float offCharX { get => m_OffCharX; set => Relay(ref m_OffCharX, value); }

    /// <summary>When true, the rectangle takes the text's size in each direction that overflows.</summary>
    public bool isAutoAdaptiveWidthHeight { get => m_IsAutoAdaptiveWidthHeight; set => Relay(ref m_IsAutoAdaptiveWidthHeight, value); }
    public bool isCustomWidthToNewLine { get => m_IsCustomWidthToNewLine; set => Relay(ref m_IsCustomWidthToNewLine, value); }
    public float customWidthToNewLine { get => m_CustomWidthToNewLine; set => Relay(ref m_CustomWidthToNewLine, value); }
    public bool isNeedOutLine { get => m_IsNeedOutLine; set => Change(ref m_IsNeedOutLine, value); }
    public Color32 outLineColor { get => m_OutLineColor; set => Change(ref m_OutLineColor, value); }
    public HorizontalWrapMode horizontalOverflow { get => m_HorizontalOverflow; set => Relay(ref m_HorizontalOverflow, value); }
    public VerticalWrapMode verticalOverflow { get => m_VerticalOverflow; set => Relay(ref m_VerticalOverflow, value); }
    public TextAnchor alignment { get => m_Alignment; set => Relay(ref m_Alignment, value); }

    public float PreferredWidth => m_PreferredWidth;
    public float PreferredHeight => m_PreferredHeight;

    /// <summary>Set after each new mesh, so that Step runs once and moves the emoji objects.</summary>
    bool m_IsPopulateMeshDone { set => NeedsStep = value; }

    public void ParseText()
    {
        var kept = (m_Text ?? "")[..Math.Clamp(m_MaxChars, 0, m_Text?.Length ?? 0)];
        m_ParsedDict.Clear();
        if (kept == "") m_ParsedText = "";
        else if (m_EnableRichText) m_ParsedText = UIRichTextParser.Parse(kept, out m_ParsedDict);
        else m_ParsedText = kept + "\n";
    }

    public void UpdateLines()
    {
        LayOut();
        SetVerticesDirty();
    }

    void Reparse<T>(ref T field, T value)
    {
        field = value;
        ParseText();
        UpdateLines();
    }

    void Relay<T>(ref T field, T value)
    {
        field = value;
        UpdateLines();
    }

    // ---- life

    protected override void Awake()
    {
        if (m_Font == null) m_Font = Font.BuiltIn;
        ParseText();
    }

    protected override void OnEnable()
    {
        LayOut();           // a disabled graphic doesn't hear of changes to its rectangle
        base.OnEnable();
    }

    protected override void OnRectChanged() => UpdateLines();

    protected override void OnPopulateMesh(MeshBuilder mesh)
    {
        if (IsStale || _laidOutScale != PixelsPerUnit) LayOut();
        foreach (var line in m_Lines) line.OnPopulateCharMesh(mesh, _laidOutScale, m_IsNeedOutLine ? m_OutLineColor : null);
        m_IsPopulateMeshDone = true;
    }

    protected override void Step()
    {
        m_IsPopulateMeshDone = false;
        UpdateAssetGo();
    }

    protected override void OnDestroy() => onLinkClick = null;

    // ---- emoji

    /// <summary>Places the emoji objects, and fits the rectangle to the text if it adapts.</summary>
    public void UpdateAssetGo()
    {
        ClearAssetGoEx();
        foreach (var line in m_Lines)
            foreach (var emoji in line.assetDatas) m_richReses.Add(UIRichTextMgr.CreateRichImgTrans(emoji, Transform, 0));
        if (!m_IsAutoAdaptiveWidthHeight) return;
        RectTransform.SizeDelta = new Vector2(
            m_HorizontalOverflow == HorizontalWrapMode.Overflow ? m_PreferredWidth : RectTransform.SizeDelta.X,
            m_VerticalOverflow == VerticalWrapMode.Overflow ? m_PreferredHeight : RectTransform.SizeDelta.Y);
    }

    /// <summary>Returns the emoji objects to the pool.</summary>
    public void ClearAssetGoEx()
    {
        foreach (var item in m_richReses) UIRichTextMgr.DestroyRichImgTrans(item);
        m_richReses.Clear();
    }

    /// <summary>Destroys the emoji objects.</summary>
    public void ClearAssetGo() => UIRichTextMgr.ClearAllRichTextImgs(this);

    /// <summary>Does nothing.</summary>
    public void PreLoadAsset() { }

    // ---- pointers

    public void OnPointerClick(PointerEvent e)
    {
        if (m_IsDrag || onLinkClick == null || !RectTransform.TryGetLocalPoint(e.Position, e.PressCamera, out var point)) return;
        if (m_Lines.SelectMany(line => line.linkDatas).FirstOrDefault(link => link.rect.Contains(point)) is { } hit) onLinkClick(hit.arg);
    }

    public void OnBeginDrag(PointerEvent e) => m_IsDrag = true;

    public void OnEndDrag(PointerEvent e) => m_IsDrag = false;

    // The text takes presses, so that a button behind it doesn't get them in its place.

    public void OnPointerDown(PointerEvent e) { }

    public void OnPointerUp(PointerEvent e) { }
}
