using System.Numerics;

namespace BTGuide.Plot;

/// <summary>What a plot points at, and how. The Enable properties tell which fields apply.</summary>
sealed class Focus
{
    /// <summary>Each is a value of the enumeration of its name.</summary>
    public int MaskType = 1, FocusType = 2, ClickType = 1;

    /// <summary>The offset of the highlighted area's centre, and its extension.</summary>
    public Vector2 SizeCenter, SizeExtend;
    public float EffectExtend;

    // The target is a node of a window with paths below it, or else what a script function finds.

    public string ViewName = "", NodeName = "";
    public string[] Paths = [];
    public string FuncName = "";
    public KeyValuePair[] FuncParams = [];
    public bool CanClick = true, CanPress = true, CanDrag;

    public bool ShowArrow, ArrowTrackAnim;

    /// <summary>In seconds.</summary>
    public float ArrowTrackAnimDuration = 0.8f;

    /// <summary>A value of ArrowTowardsType.</summary>
    public int ArrowDirection;
    public Vector2 ArrowOffset, SizeArrow;

    public bool ShowHint;

    /// <summary>A value of HintPositionType.</summary>
    public int HintLocation;
    public Vector2 HintOffset;
    public string HintDocId = "";

    /// <summary>The script function that supplies the values in the hint's text.</summary>
    public string GetDocParamFun = "";
    public KeyValuePair[] DocFuncParams = [];

    public bool EnableEffectExtend => FocusType == (int)Editor.Config.FocusType.波纹;
    public bool EnableNodeName => Has(ViewName) && !Has(FuncName);
    public bool EnablePaths => EnableNodeName && Has(NodeName);
    public bool EnableFuncName => Has(ViewName) && !Has(NodeName);
    public bool EnableFuncParams => EnableFuncName && Has(FuncName);
    public bool EnableCanClick => HasTarget;
    public bool EnableCanPress => HasTarget;
    public bool EnableCanDrag => HasTarget;
    public bool EnableShowArrow => HasTarget;
    public bool EnableShowHint => HasTarget;
    public bool EnableArrowTrackAnim => HasArrow;
    public bool EnableArrowDirection => HasArrow;
    public bool EnableArrowOffset => HasArrow;
    public bool EnableSizeArrow => HasArrow;
    public bool EnableArrowTrackDuration => HasArrow && ArrowTrackAnim;
    public bool EnableHintLocation => HasHint;
    public bool EnableHintOffset => HasHint;
    public bool EnableHintDocId => HasHint;
    public bool EnableGetDocParamFun => Has(ViewName) && ShowHint;
    public bool EnableDocFuncParams => EnableGetDocParamFun && Has(GetDocParamFun);

    internal bool HasTarget => EnablePaths || EnableFuncParams;

    bool HasArrow => HasTarget && ShowArrow;
    bool HasHint => HasTarget && ShowHint;

    static bool Has(string text) => !string.IsNullOrEmpty(text);
}
