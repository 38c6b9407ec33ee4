using System.Numerics;
using System.Xml;
using Client.Diagnostics;
using Client.UI.Framework;
using Client.UI.Framework.Statuses;
using Client.UI.Framework.Xml;
using Client.UI.Widgets;
using Client.UI.Widgets.Layout;
using Engine;
using Engine.Content;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Pointers;

using static Client.UI.Framework.Xml.XmlUtil;
using Align = Client.UI.Widgets.Layout.ZVUILayout.Align;

namespace Client.Tools.Xml;

/// <summary>
/// One element of a window's XML file. It reads its attributes (OnParse), makes its objects (OnGenerate), and sets their layouts
/// and widgets up once its children are finished (OnDecorate). WindowBuilder runs these phases. A mistake is a FormatException, or if
/// the window can do without what is meant, one of the Mistakes.
/// </summary>
abstract class XmlBase
{
    XmlNode? defaultStatusXml;
    List<XmlNode>? statusXml;
    string conrollerName = "", status = "";
    bool canvasGroup;

    AxisSize _width, _height;

    protected Vector2 margin;
    protected Vector2Bool marginByPercent;
    protected Align align;

    /// <summary>The name of the style template, for kinds that are made from one.</summary>
    protected string style = "";

    public string name { get; set; } = "";
    public XmlBase? xmlParent { get; set; }
    public List<XmlBase> xmlChildren { get; } = [];

    /// <summary>What is wrong, but doesn't keep the window from opening.</summary>
    public List<string> Mistakes { get; } = [];

    /// <summary>The element's top object.</summary>
    public RectTransform rooter { get; private set; } = null!;

    /// <summary>The object below which the children are made. For most kinds it is the rooter.</summary>
    public RectTransform header { get; private set; } = null!;

    /// <summary>Among siblings, those with a higher one are decorated later.</summary>
    public int decoratePriority { get; protected set; }

    /// <summary>Has no effect: elements are drawn in the order of the document.</summary>
    public int depth { get; protected set; }

    protected ZVUILayout Layout => BindComponent<ZVUILayout>(rooter)!;

    protected Vector2 size => new(_width.Length, _height.Length);

    protected bool HasAutoWidth => _width.IsAuto;

    public virtual void OnParse(XmlNode node)
    {
        name = ReadString(node, "n");
        depth = ReadInt(node, "depth", -1);
        canvasGroup = ReadBool(node, "canvas_group");
        var asked = ReadTransSize(node, "sz", out var widthType, out var heightType);
        _width = new AxisSize(widthType, asked.X);
        _height = new AxisSize(heightType, asked.Y);
        conrollerName = ReadString(node, "ctl");
        status = ReadString(node, "status");
        ReadMargin(node, "m", 0, 0, out margin, out marginByPercent);
        align = ReadAlign(node, "align");
        if (ReadString(node, "st_name") != "") AddStatus(node, isDefault: true);
    }

    public abstract void OnGenerate(RectTransform parent);

    public virtual void OnDecorate()
    {
        var layout = Layout;
        layout.fillWidth |= _width.TakesFreeRoom;               // the layout of a style may do so already
        layout.fillHeight |= _height.TakesFreeRoom;
        layout.fillPadding = new Vector2(_width.PaddingOr(layout.fillPadding.X), _height.PaddingOr(layout.fillPadding.Y));
        if (layout.fillWidth && xmlParent != null) _width.Length = xmlParent._width.Length;
        if (layout.fillHeight && xmlParent != null) _height.Length = xmlParent._height.Length;
        layout.autoWidth = _width.IsAuto;
        layout.autoHeight = _height.IsAuto;

        if (canvasGroup) BindComponent<CanvasGroup>(rooter);
        if (conrollerName != "") BindComponent<ZVUIController>(rooter)!.SetControllerName(conrollerName);
        if (_width.MatchesParent) rooter.SceneObject.Add<ZVUIFillParent>().FillWidth = true;
        if (status != "") rooter.SceneObject.Add<ZVUIStatusGroup>();
    }

    // ---- statuses

    protected virtual ZVUIStatusTrans GetStatus() => rooter.SceneObject.Add<ZVUIStatusTrans>();

    public virtual void AddStatus(XmlNode node, bool isDefault)
    {
        statusXml ??= [];
        if (node is not XmlElement) Debuger.LogError("node type error: " + node.Name);
        else if (isDefault) defaultStatusXml = node;
        else statusXml.Add(node);
    }

    /// <summary>
    /// Builds the element's statuses, if it has any. Those of its children must be built first, because a group collects them.
    /// </summary>
    public void ParseStatus()
    {
        if (statusXml != null) GetStatus().ParseStatus(defaultStatusXml!, statusXml);
        if (status != "") rooter.Get<ZVUIStatusGroup>()!.AddDirectChildStatus();
    }

    /// <summary>Looks at the finished element. One with an alignment is pinned to its parent, and fills nothing.</summary>
    public void Check()
    {
        if (align is Align.Auto or Align.Extend) return;
        if ((_width.TakesFreeRoom && rooter.Rect.Width <= 0) || (_height.TakesFreeRoom && rooter.Rect.Height <= 0))
            Mistakes.Add("\"f\" in sz has no effect together with \"align\": leave \"align\" out, or give a number");
    }

    // ---- the tree

    /// <summary>The first direct child of this name.</summary>
    public XmlBase? Find(string childName) => xmlChildren.Find(child => child.name == childName);

    /// <summary>The first direct child of exactly this kind.</summary>
    public T? Find<T>() where T : XmlBase => (T?)xmlChildren.Find(static child => child.GetType() == typeof(T));

    public static T? BindComponent<T>(Transform? trans) where T : Component, new() =>
        trans.OrNull()?.SceneObject.GetOrAdd<T>();

    /// <summary>Whether the element is to be a layer of its own. Both attributes are read, or one would count as misspelt.</summary>
    protected static bool ReadPanel(XmlNode node) => ReadBool(node, "single_panel") | ReadString(node, "float_window") != "";

    // ---- steps of generating

    /// <summary>Sets both objects, and gives the rooter a layout.</summary>
    protected void SetTransform(RectTransform top, RectTransform forChildren)
    {
        rooter = top;
        header = forChildren;
        BindComponent<ZVUILayout>(top);
    }

    protected static void SetSize(RectTransform rect, Vector2 wanted) => ZVUIUtils.SetSize(rect, Vector2.Max(wanted, Vector2.Zero));

    protected static RectTransform Create(RectTransform parent, string objectName) => Create<RectTransform>(parent, objectName);

    protected static T Create<T>(RectTransform parent, string objectName) where T : Component
    {
        var made = ZVUIManager.CreateElement<T>(parent)!;
        made.Name = objectName;
        return made;
    }

    /// <summary>
    /// Names an object, gives it the element's size, and makes it the rooter. Children go below it, or below forChildren.
    /// </summary>
    protected RectTransform Adopt(RectTransform top, string objectName, RectTransform? forChildren = null)
    {
        top.Name = objectName;
        SetSize(top, size);
        SetTransform(top, forChildren ?? top);
        return top;
    }

    /// <summary>Generates the element as one plain rectangle.</summary>
    protected RectTransform GeneratePlain(RectTransform parent, string objectName) => Adopt(Create(parent, objectName), objectName);

    protected static RectTransform RequireStyle(string path, RectTransform parent) =>
        ZVUIStylePool.LoadStyle(path, parent) ?? throw new FormatException(NoStyle(path));

    /// <summary>An instance of the element's style, if it has one.</summary>
    protected RectTransform? FindStyle(string folder, RectTransform parent)
    {
        if (style == "") return null;
        var instance = ZVUIStylePool.LoadStyle(folder + style, parent);
        if (instance == null) Mistakes.Add(NoStyle(folder + style));
        return instance;
    }

    static string NoStyle(string path) => $"there is no style \"{path}\": it would be styles/{path}{TemplateFile.Ending}";

    protected static RectTransform RequirePart(RectTransform instance, string path) =>
        instance.Find(path) as RectTransform ?? throw new FormatException($"the style of '{instance.Name}' has no object \"{path}\"");

    /// <summary>
    /// Generates the element as an instance of a style, which is as large as its graphics on each axis that doesn't fill.
    /// </summary>
    protected void GenerateByBounds(string path, RectTransform parent, string suffix, string sound)
    {
        var instance = RequireStyle(path, parent);
        ZVUIUtils.SetClickSound(sound, instance);
        TakeSize(ZVUIUtils.GetUIBounding(instance));
        Adopt(instance, name + suffix);
    }

    protected void TakeSize(Bounds graphics)
    {
        _width.TakeGraphics(graphics.Size.X);
        _height.TakeGraphics(graphics.Size.Y);
    }

    /// <summary>Sets the size on those axes for which the element gives none.</summary>
    protected void TakeUsualSize(Vector2 usual)
    {
        _width.TakeUsual(usual.X);
        _height.TakeUsual(usual.Y);
    }

    protected void TakeHeight(float height) => _height.Length = height;

    /// <summary>Makes the element a layer of its own, for drawing and for pointers.</summary>
    public void SetUpPanel()
    {
        BindComponent<Canvas>(rooter)!.OverrideSorting = true;
        BindComponent<CanvasRayCaster>(rooter);
    }

    // ---- steps of decorating

    /// <summary>Gives the layout the element's alignment and margin.</summary>
    protected ZVUILayout Place()
    {
        var layout = Layout;
        layout.align = align;
        layout.margin = margin;
        layout.marginByPercent = marginByPercent;
        return layout;
    }

    /// <summary>Places the element, and lays its children out.</summary>
    protected void LayOut() => Place().LayoutView(null);

    /// <summary>For the parts of a page, which ignore "align" and "m".</summary>
    protected ZVUILayout Fix(Align place, bool autoHeight)
    {
        var layout = Layout;
        layout.align = place;
        layout.autoWidth = false;
        layout.autoHeight = autoHeight;
        layout.margin = Vector2.Zero;
        return layout;
    }

    /// <summary>
    /// With the alignment "ext", the element frames a source and hands its padding to a destination. By default those are its last
    /// sibling and its parent.
    /// </summary>
    protected void Extend(string extSrc, string extDst)
    {
        if (align != Align.Extend) return;
        var layout = Layout;
        layout.autoWidth = false;
        layout.autoHeight = false;
        layout.extendSrc = (extSrc == ""
            ? xmlParent?.xmlChildren.FindLast(sibling => sibling != this)
            : FindNear(extSrc, "ext_src"))?.rooter;
        layout.extendDst = (extDst == "" ? xmlParent : FindNear(extDst, "ext_dst"))?.rooter;
    }

    /// <summary>Looks among the siblings, then among the ancestors.</summary>
    XmlBase? FindNear(string wanted, string attribute)
    {
        var found = xmlParent?.Find(wanted);
        for (var above = xmlParent; found == null && above != null; above = above.xmlParent)
            if (above.name == wanted) found = above;
        if (found == null) Log.Error("ui", $"can not find {attribute}='{wanted}'");
        return found;
    }
}
