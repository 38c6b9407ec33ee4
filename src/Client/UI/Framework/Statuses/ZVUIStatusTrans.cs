using System.Collections;
using System.Numerics;
using System.Xml;
using Client.Diagnostics;
using Client.UI.Framework.Xml;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Lists;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Framework.Statuses;

/// <summary>
/// The looks of one element: whether it is shown and active, and its size. They come from a template or from the builder's XML.
/// A mask says that a property differs between the looks; the others are never touched.
/// </summary>
class ZVUIStatusTrans : ZVUIStatus
{
    const string NoFixedSize = "status的大小只能为固定大小";

    [Setting] public bool maskShow, maskActive, maskSize;

    // Where the element stood when it was hidden, and whether it is hidden now. Settings, so that the copy of a hidden element knows them.
    [Setting] Vector3 _originLocalPos;
    [Setting] bool _hasInitLocalPos;

    /// <summary>The looks by name, in their order. Made from the list on first use.</summary>
    OrderedDictionary<string, ZVUIStatusData>? _cacheDict;

    /// <summary>A look with the name "*" serves all names that the others lack.</summary>
    [Setting] internal List<ZVUIStatusData> Looks { get; set => SetLooks(ref field, value); } = [];

    public string CurStatus { get; private set; } = STATUS_DEFAULT;

    internal IEnumerable<string> keyList => Index.Keys.Where(static name => name != STATUS_OTHER);

    internal IEnumerable<ZVUIStatusData> statusList => keyList.Select(name => Index[name]);

    internal ZVUIStatusData? defaultCase => GetStatusData(STATUS_OTHER);

    /// <summary>The Looks of this class. Each subclass has a list of its own kind of record, since a template can't mix kinds.</summary>
    private protected virtual IList Records => Looks;

    OrderedDictionary<string, ZVUIStatusData> Index => _cacheDict ??= MakeIndex();

    public ZVUIStatusData? GetStatusData(string name) => Index.GetValueOrDefault(name);

    public List<string> GetStatusNameList() => defaultCase is null ? [.. keyList] : [.. keyList, STATUS_OTHER];

    /// <summary>An unknown name chooses the look "*", and changes nothing if there is none.</summary>
    public sealed override void SetStatus(string? name)
    {
        if (string.IsNullOrEmpty(name)) name = STATUS_DEFAULT;
        if (!Index.TryGetValue(name, out var look))
        {
            name = STATUS_OTHER;
            if (!Index.TryGetValue(name, out look)) return;
        }
        CurStatus = name;
        SetStatus(look);
    }

    internal virtual void SetStatus(ZVUIStatusData look)
    {
        var rect = Transform as RectTransform;
        if (maskShow && rect is not null) SetShown(rect, look.show);
        if (maskActive) SceneObject.Active = look.active;
        if (maskSize && look.IsVisible) ZVUIUtils.SetSize(rect, look.size);
    }

    /// <summary>Hides the element by moving it away. Layouts leave it out until it is shown again.</summary>
    void SetShown(RectTransform rect, bool isShown)
    {
        if (!isShown)
        {
            // The anchored position stays right when the parent changes its size.
            if (!_hasInitLocalPos) _originLocalPos = rect.AnchoredPosition3;
            ZVUIPool.Hide(SceneObject, byMoving: true);
        }
        else if (_hasInitLocalPos)
        {
            rect.AnchoredPosition3 = _originLocalPos;
            Get<ZVUILayout>()?.ignoreSelf = false;
        }
        _hasInitLocalPos = !isShown;
    }

    internal virtual ZVUIStatusData GetNewStatus() => new();

    /// <summary>
    /// Reads the element's own look and those of its "st" children, and sets the masks. Throws a FormatException at a mistake.
    /// </summary>
    internal void ParseStatus(XmlNode element, IReadOnlyList<XmlNode> others)
    {
        var own = GetNewStatus();
        ParseStatus(own, element, true, own);
        AddLook(own, XmlUtil.ReadString(element, "st_name") is { Length: > 0 } given ? given : STATUS_DEFAULT, isDefault: true);

        foreach (var other in others)
        {
            var names = XmlUtil.ReadString(other, "n");
            if (names == "" && others.Count > 1) throw new FormatException("status名不能为空：<st>");
            var look = GetNewStatus();
            ParseStatus(look, other, false, own);
            AddLook(look, names == "" ? STATUS_UNSELECT : names, isDefault: false);
        }
        if (others.Count > 0) return;

        var hidden = GetNewStatus();
        hidden.CloneValue(own);
        hidden.show = false;
        maskShow = true;
        AddLook(hidden, STATUS_OTHER, isDefault: false);
    }

    /// <summary>
    /// Reads one look. An attribute that the node lacks is taken from `own`, the element's default look. One that a
    /// further look gives sets its mask flag.
    /// </summary>
    internal virtual void ParseStatus(ZVUIStatusData look, XmlNode node, bool isDefault, ZVUIStatusData own)
    {
        look.show = XmlUtil.ReadBool(node, "show", own.show);
        look.active = XmlUtil.ReadBool(node, "active", own.active);
        look.size = XmlUtil.ReadTransSize(node, "sz", out var width, out var height);
        if (isDefault) return;

        maskShow |= XmlUtil.HasAttr(node, "show");
        maskActive |= XmlUtil.HasAttr(node, "active");
        if (!XmlUtil.HasAttr(node, "sz")) look.size = own.size is { X: >= 0, Y: >= 0 } ? own.size : throw new FormatException(NoFixedSize);
        else if (width == ZVUISizeType.Constant && height == ZVUISizeType.Constant) maskSize = true;
        else throw new FormatException(NoFixedSize);
    }

    private protected void SetLooks<T>(ref List<T> field, List<T> value)
    {
        field = value;
        _cacheDict = null;
    }

    void AddLook(ZVUIStatusData look, string names, bool isDefault)
    {
        var index = Index;
        Records.Add(look);
        foreach (var name in names.Split(',', StringSplitOptions.TrimEntries))
        {
            if (index.TryAdd(name, look)) look.Names.Add(name);
            else Debuger.LogError($"ZVUIStatusTrans error: duplicate status{(isDefault ? "" : ": " + name)} (status重复)");
        }
    }

    OrderedDictionary<string, ZVUIStatusData> MakeIndex()
    {
        var index = new OrderedDictionary<string, ZVUIStatusData>();
        foreach (ZVUIStatusData look in Records)
            foreach (var name in look.Names) index.TryAdd(name, look);
        return index;
    }
}
