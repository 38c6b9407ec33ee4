using System.Numerics;
using System.Xml;
using Client.Tools.Xml.Controls;
using Client.Tools.Xml.Lists;
using Client.Tools.Xml.Pages;
using Client.UI.Framework;
using Client.UI.Framework.Views;
using Client.UI.Framework.Xml;
using Client.UI.Widgets;
using Client.UI.Widgets.Layout;
using Engine;
using Engine.Content;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Client.Tools.Xml;

/// <summary>
/// Turns a window's XML into a tree of objects; content/tools/windows/README.md tells the tags. The tree is built below an inactive
/// object, so no widget wakes and adds objects of its own. It is a template: show copies of it.
/// </summary>
sealed class WindowBuilder
{
    const string StatusTag = "st";

    /// <summary>Elements may lie this deep. Without a limit, a file could end the program by exhausting the stack.</summary>
    const int MostLevels = 50;

    static readonly Dictionary<string, Func<XmlBase>> s_kinds = new()
    {
        ["win"] = () => new XmlWin(), ["page"] = () => new XmlPage(), ["pop"] = () => new XmlPop(),
        ["head"] = () => new XmlHead(), ["body"] = () => new XmlBody(), ["foot"] = () => new XmlFoot(),
        ["div"] = () => new XmlDiv(), ["empty"] = () => new XmlEmpty(), ["item"] = () => new XmlItem(),
        ["tab"] = () => new XmlTab(), ["anim_tab"] = () => new XmlAnimTab(),
        ["btn"] = () => new XmlBtn(), ["btns"] = () => new XmlBtns(), ["btns2"] = () => new XmlBtns2(),
        ["checkbox"] = () => new XmlCheckBox(),
        ["img"] = () => new XmlImg(), ["lbl"] = () => new XmlLbl(), ["input"] = () => new XmlInput(), ["effect"] = () => new XmlEffect(),
        ["progress_bar"] = () => new XmlProgressBar(), ["reward"] = () => new XmlReward(),
        ["list"] = () => new XmlList(), ["list_sel"] = () => new XmlListSel(), ["list_view"] = () => new XmlListView(),
        ["scroll_view"] = () => new XmlScrollView(), ["grid"] = () => new XmlGrid(), ["marquee"] = () => new XmlMarquee(),
    };

    readonly WindowSource _source;
    readonly Dictionary<XmlBase, XmlElement> _nodes = [];

    WindowBuilder(WindowSource source) => _source = source;

    public static IEnumerable<string> Tags => s_kinds.Keys;

    /// <summary>Fills the style pool, which loads nothing by itself, with all templates below a folder. Earlier styles go.</summary>
    public static void PrepareStyles(string folder)
    {
        ZVUIStylePool.instance.SceneObject.DestroyNow();
        foreach (var file in Folders.FilesIn(folder, "*" + TemplateFile.Ending, SearchOption.AllDirectories))
        {
            if (TemplateFile.Read(file)?.Transform is not RectTransform style) continue;
            var name = Path.GetRelativePath(folder, file)[..^TemplateFile.Ending.Length].Replace('\\', '/');
            var scale = style.LocalScale;
            ZVUIStylePool.instance.Prepare(ZVUIStylePool.Name2Key(name), style, 1, includeThis: true);
            style.LocalScale = scale;           // moving it into the pool has undone the canvas's scale
        }
    }

    /// <summary>
    /// Throws a FormatException that names file and line, and then leaves no object behind. A mistake that the window can do without, such
    /// as a misspelt style, is an error in the log.
    /// </summary>
    public static BuiltWindow Build(string file, string text)
    {
        var builder = new WindowBuilder(new WindowSource(file, text));
        var root = builder.Parse(builder._source.DocumentElement!, null, 0);
        var holder = RectTransform.Create(nameof(WindowBuilder));
        holder.SceneObject.Active = false;
        holder.SizeDelta = ZVUISettings.DesignSize;
        try
        {
            builder.Finish(root, holder);
            return new BuiltWindow(root.rooter);
        }
        catch
        {
            holder.SceneObject.DestroyNow();
            throw;
        }
    }

    XmlBase Parse(XmlElement node, XmlBase? parent, int level)
    {
        if (!s_kinds.TryGetValue(node.Name, out var create))
            throw _source.Mistake(node, $"there is no tag <{node.Name}>, only {string.Join(", ", Tags)}");
        if (level == MostLevels) throw _source.Mistake(node, $"elements can lie only {MostLevels} levels deep");
        var element = create();
        element.xmlParent = parent;
        _nodes[element] = node;
        _source.Try(node, () => element.OnParse(node));
        foreach (var child in node.ChildNodes.OfType<XmlElement>())
        {
            if (child.Name != StatusTag) element.xmlChildren.Add(Parse(child, element, level + 1));
            else
            {
                element.AddStatus(node, isDefault: true);
                element.AddStatus(child, isDefault: false);
            }
        }
        return element;
    }

    void Finish(XmlBase root, RectTransform holder)
    {
        Run(ParentsFirst(root), element => Generate(element, element.xmlParent?.header ?? holder));
        Run(ChildrenFirst(root), static element => element.OnDecorate());
        Run(ChildrenFirst(root), static element => element.ParseStatus());
        Run(ParentsFirst(root), ApplyOwnAttributes);
        SortCanvases(root);
        XmlBtns2.PostprocessAll(root.rooter);
        XmlListSel.PostProcessAll(root.rooter);
        ZVUILayout.UpdateView(root.rooter);
        Run(ParentsFirst(root), static element => element.Check());
        foreach (var (element, node) in _nodes)
            foreach (var mistake in element.Mistakes) _source.Tell(node, mistake);
        _source.TellUnread();
    }

    void Run(IEnumerable<XmlBase> elements, Action<XmlBase> step)
    {
        foreach (var element in elements) _source.Try(_nodes[element], () => step(element));
    }

    static IEnumerable<XmlBase> ParentsFirst(XmlBase element) => element.xmlChildren.SelectMany(ParentsFirst).Prepend(element);

    static IEnumerable<XmlBase> ChildrenFirst(XmlBase element) =>
        element.xmlChildren.OrderBy(static child => child.decoratePriority).SelectMany(ChildrenFirst).Append(element);

    static void Generate(XmlBase element, RectTransform parent)
    {
        element.OnGenerate(parent);
        if (element is not XmlImg picture || element.rooter.Get<Image>() is not { } image) return;
        var name = picture.spriteName != "" ? picture.spriteName : picture.defaultIcon;
        if (name == "") return;
        image.Sprite = ZVUITextureIndex.LoadSprite(name) ?? throw new FormatException($"the UI's atlases have no sprite \"{name}\"");
        if (image.Sprite.Border != Vector4.Zero) image.Kind = ImageKind.Sliced;
    }

    /// <summary>
    /// Gives each nested canvas its place above the window's own, in the order of the document. A page that comes after a nested canvas
    /// gets a canvas too, or it would lie under that one.
    /// </summary>
    static void SortCanvases(XmlBase root)
    {
        var steps = 0;
        foreach (var element in ParentsFirst(root))
        {
            if (element is XmlWholePage && steps > 0) element.SetUpPanel();
            if (element.rooter.Get<Canvas>() is not { } canvas) continue;
            var entry = canvas.SceneObject.Add<ZVUILayerSortEntry>();
            steps++;
            entry.renderComp = canvas;
            entry.originOrder = Math.Min(steps, ZVUIWindow.WINDOW_SPACING / ZVUIWindow.CANVAS_SPACING - 1);
        }
    }

    /// <summary>The attributes that serve the code behind a window: "obj", "hidden", and on the root "compiled".</summary>
    void ApplyOwnAttributes(XmlBase element)
    {
        var node = _nodes[element];
        var item = element.rooter.SceneObject;
        item.Name = XmlUtil.ReadString(node, "obj", item.Name);
        if (XmlUtil.ReadBool(node, "hidden")) item.Active = false;
        if (element is not XmlWin) return;
        item.Add(XmlUtil.ReadBool(node, "compiled") ? typeof(ViewBaseCSharp) : typeof(ViewBaseLua));
        item.Add<ZVUIWindow>();
        item.Add<ZVUILayerAdapter>();

        // A window fits itself to the screen, starting from the design size.
        element.rooter.AnchorMin = new Vector2(0.5f);
        element.rooter.AnchorMax = new Vector2(0.5f);
        element.rooter.SizeDelta = ZVUISettings.DesignSize;
    }
}
