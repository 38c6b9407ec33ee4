using System.Numerics;
using Engine;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Pointers;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>
/// The look of a battle panel's button: lighter under the pointer, darker and scaled while pressed, grey while off. It reports no clicks.
/// </summary>
sealed class UIButton : Behaviour, IPointerDownHandler, IPointerUpHandler, IPointerEnterHandler, IPointerExitHandler, IDeselectHandler
{
    /// <summary>
    /// The items below an object of this name hang by their upper left corners, so a press must centre them before it scales them.
    /// </summary>
    const string ListName = "item_parent";
    const float PressedScale = 0.85f;

    static readonly Vector2 s_corner = new(0, 1), s_centre = new(0.5f);

    [Setting] public Image? m_image;
    [Setting] public Text? m_text;

    /// <summary>Whether the effects reach all images below the object, and not only m_image.</summary>
    [Setting] public bool m_isIncChild = true;

    /// <summary>A press shrinks the button.</summary>
    [Setting] public bool m_canClickScale = true;

    /// <summary>A press enlarges the button and brings it to the front. This wins over m_canClickScale.</summary>
    [Setting] public bool m_canClickBig = true;

    readonly List<Image> m_imageList = [];
    EffectMaterial m_matLight = new(eShaderRes.eButtonLight), m_matDark = new(eShaderRes.eButtonDark),
        m_matGray = new(eShaderRes.eButtonGray);
    Color m_rawColor;
    bool m_gray, m_init;
    bool hadChange;             // a press has centred the item
    Vector3 selfPos;
    int oldPos = -1;            // the sibling index from before the press, or -1

    public static UIButton Get(SceneObject target)
    {
        var button = target.GetOrAdd<UIButton>();
        button.Init();
        return button;
    }

    /// <param name="conChild">Sets m_isIncChild, but only of a button that this call adds.</param>
    public static UIButton Get(SceneObject target, bool canClickScale, bool conChild, bool canClickBig)
    {
        if (target.Get<UIButton>() == null) target.Add<UIButton>().m_isIncChild = conChild;
        var button = Get(target);
        button.m_canClickScale = canClickScale;
        button.m_canClickBig = canClickBig;
        return button;
    }

    public void SetText(string text) => Label()?.Content = text;

    public void SetTextColor(Color color) => Label()?.Color = color;

    public void SetTextRawColor() => Label()?.Color = m_rawColor;

    /// <summary>An inactive button is grey, and pointers pass through it.</summary>
    public void SetActiveNew(bool active) => SetState(active, blocksHits: active);

    /// <summary>A disabled button is grey, but still takes the pointer's hits.</summary>
    public void SetEnable(bool active) => SetState(active, blocksHits: true);

    public void DestroyCurBtn() => Destroy();

    // ---- pointers

    public void OnPointerDown(PointerEvent e) => Press(true);

    public void OnPointerUp(PointerEvent e) => Press(false);

    public void OnPointerEnter(PointerEvent e) => SetShader(eBtnEffectTpye.Light);

    public void OnPointerExit(PointerEvent e)
    {
        if (m_gray) return;
        SetShader(eBtnEffectTpye.None);
        SetScale(false);
    }

    public void OnDeselect() => SetShader(eBtnEffectTpye.None);

    void Press(bool pressed)
    {
        if (m_gray) return;
        SetShader(pressed ? eBtnEffectTpye.Dark : eBtnEffectTpye.None);
        SetScale(pressed);
        SetScaleBig(pressed);
    }

    // ---- looks

    /// <summary>A grey button takes no other effect. Images with a UIGray of their own are left alone.</summary>
    public void SetShader(eBtnEffectTpye effect)
    {
        Init();
        if (m_gray && effect != eBtnEffectTpye.Gray) return;
        m_imageList.Clear();
        if (m_isIncChild) SceneObject.GetAllBelow(m_imageList);
        else if (m_image != null) m_imageList.Add(m_image);
        var material = effect switch
        {
            eBtnEffectTpye.Light => m_matLight.Get(),
            eBtnEffectTpye.Dark => m_matDark.Get(),
            eBtnEffectTpye.Gray => m_matGray.Get(),
            _ => null,
        };
        foreach (var image in m_imageList)
            if (image.Get<UIGray>() == null) image.Material = material;
    }

    public void SetScale(bool pressed)
    {
        if (m_canClickScale) Scale(pressed, new Vector3(pressed ? PressedScale : 1));
    }

    public void SetScaleBig(bool pressed)
    {
        if (!m_canClickBig) return;
        Scale(pressed, pressed ? new Vector3(1.1f, 1.1f, 0) : new Vector3(1, 1, 0));
        if (!pressed) RestoreTrans();
        else if (oldPos < 0 && Transform.Parent is { } parent)
        {
            oldPos = RecordingTransPos();
            Transform.SiblingIndex = parent.ChildCount - 1;
        }
    }

    /// <summary>The object's index among its siblings, or -1 without a parent.</summary>
    public int RecordingTransPos() => Transform.Parent == null ? -1 : Transform.SiblingIndex;

    public void RestoreTrans()
    {
        if (oldPos >= 0) Transform.SiblingIndex = oldPos;
        oldPos = -1;
    }

    protected override void FirstStep() => Init();

    protected override void OnDestroy()
    {
        m_matLight.Destroy();
        m_matDark.Destroy();
        m_matGray.Destroy();
    }

    void Init()
    {
        if (m_init) return;
        m_init = true;
        if (m_image == null)
        {
            m_image = SceneObject.GetBelow<Image>();
            m_image?.RaycastTarget = true;
        }
        if (m_text == null) m_text = SceneObject.GetBelow<Text>();
        if (m_text != null) m_rawColor = m_text.Color;
    }

    Text? Label()
    {
        Init();
        return m_text.OrNull();
    }

    void SetState(bool active, bool blocksHits)
    {
        // A grey button ignores the release.
        if (!active && (hadChange || oldPos >= 0 || Transform.LocalScale.X == PressedScale)) Press(false);
        m_gray = !active;
        SetShader(active ? eBtnEffectTpye.None : eBtnEffectTpye.Gray);
        SceneObject.GetOrAdd<CanvasGroup>().BlocksRaycasts = blocksHits;
    }

    void Scale(bool pressed, Vector3 scale)
    {
        if (Transform is RectTransform rect && pressed != hadChange && (hadChange || rect.Parent?.Name == ListName))
        {
            var selfSize = rect.Rect.Size;
            if (pressed) selfPos = rect.LocalPosition;
            var origin = pressed ? s_centre : s_corner;
            rect.Pivot = origin;
            rect.AnchorMax = origin;
            rect.AnchorMin = origin;
            rect.LocalPosition = pressed ? selfPos + new Vector3(selfSize.X, -selfSize.Y, 0) / 2 : selfPos;
            hadChange = pressed;
        }
        Transform.LocalScale = scale;
    }
}
