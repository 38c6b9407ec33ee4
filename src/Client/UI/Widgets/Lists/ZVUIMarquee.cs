using System.Numerics;
using Client.Common;
using Engine;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Layout;
using Engine.UI.Texts;

namespace Client.UI.Widgets.Lists;

/// <summary>A ticker. Its items cross its rectangle one after the other: from right to left, or from top to bottom.</summary>
sealed class ZVUIMarquee : Behaviour, ZVUIEditorInterface
{
    public enum MarqueeDirection { Horizontal, Vertical }

    /// <summary>How the items of one template move. The duration is in seconds.</summary>
    public sealed class ItemConfig
    {
        public string name = "";
        public MarqueeDirection direction;
        public int duration;
    }

    sealed record ItemInfo(string name, MarqueeDirection direction, float duration, object? data, SetItem? onSetValue)
    {
        public RectTransform? trans;
    }

    const int DefaultDuration = 10, Forever = -1;

    readonly List<ItemInfo> _itemList = [], _tempItemList = [];
    ZVUIPool? _itemPool;
    Tween _move;
    int _curLoop, _curMovingIdx, _updateCount;

    /// <summary>The parent of the templates, which are known by their names.</summary>
    [Setting] public RectTransform objectPanel { get; set; } = null!;

    /// <summary>The number of passes over all items; -1 for no end.</summary>
    [Setting] public int Loop { get; set; }

    /// <summary>The pause before each item, in seconds.</summary>
    [Setting] public float Interval { get; set; }
    [Setting] public List<ItemConfig> itemConfigList { get; set; } = [];
    [Setting] public List<EditorItem> editorItemList { get; set; } = [];

    /// <summary>Queues an item for each element of the data.</summary>
    public void AddItems(string itemName, object?[] dataList, SetItem? onSetItem, bool needClear)
    {
        if (needClear) _tempItemList.Clear();
        var config = GetItemConfig(itemName);
        foreach (var data in dataList)
            _tempItemList.Add(new(itemName, config?.direction ?? MarqueeDirection.Horizontal, config?.duration ?? DefaultDuration,
                data, onSetItem));
    }

    ItemConfig? GetItemConfig(string name) => itemConfigList.Find(config => config.name == name);

    /// <summary>Starts anew with the queued items. With no passes to make, they all stand in the middle.</summary>
    public void UpdateView(float interval, int loop)
    {
        Interval = interval;
        Loop = loop;
        var pool = _itemPool ??= MakePool();
        var update = ++_updateCount;
        _move.Kill();
        foreach (var old in _itemList)
            if (old.trans != null) pool.Push(old.name, old.trans.SceneObject);
        _itemList.Clear();
        var queued = _tempItemList.ToArray();
        _tempItemList.Clear();
        foreach (var (index, item) in queued.Index())
        {
            if (pool.Pop(item.name)?.Transform is not RectTransform instance) continue;
            item.trans = instance;
            instance.LocalScale = Vector3.One;
            instance.AnchoredPosition = Vector2.Zero;
            instance.SceneObject.Active = true;
            _itemList.Add(item);
            Items.Bind(item.onSetValue, instance, item.data, index);
            if (this == null || update != _updateCount) return;         // the callback has destroyed the ticker, or filled it anew
        }
        _curLoop = 0;
        _curMovingIdx = 0;
        if (Loop is Forever or > 0 && _itemList.Count > 0) BeginDisplay();
    }

    ZVUIPool MakePool()
    {
        for (var i = 0; i < objectPanel.ChildCount; i++)
        {
            if (objectPanel.Child(i) is not RectTransform template) continue;
            template.AnchorMin = new Vector2(0.5f);
            template.AnchorMax = new Vector2(0.5f);
        }
        var pool = new ZVUIPool();
        pool.Init(objectPanel, true, false);
        return pool;
    }

    void BeginDisplay()
    {
        var item = _itemList[_curMovingIdx];
        foreach (var other in _itemList)
            if (other.trans != null) other.trans.SceneObject.Active = ReferenceEquals(other, item);
        var moving = item.trans;
        if (moving == null) return;

        var size = moving.Rect.Size;
        var textWidth = TextWidth(moving);
        var duration = textWidth > size.X && size.X > 0 ? textWidth / size.X * DefaultDuration : item.duration;
        var reach = (((RectTransform)Transform).Rect.Size + size with { X = Math.Max(size.X, textWidth) }) / 2;
        moving.AnchoredPosition = reach * (item.direction == MarqueeDirection.Horizontal ? Vector2.UnitX : Vector2.UnitY);
        _move = moving.TweenAnchoredPosition(-moving.AnchoredPosition, duration).SetEase(Ease.Linear).SetDelay(Interval).OnComplete(Next);
    }

    static float TextWidth(RectTransform item)
    {
        foreach (var text in new Each<Text>(item, Reach.Active)) return text.RectTransform.Rect.Width;
        return item.Rect.Width;
    }

    void Next()
    {
        _itemList[_curMovingIdx].trans!.AnchoredPosition = Vector2.Zero;
        _curMovingIdx = (_curMovingIdx + 1) % _itemList.Count;
        if (_curMovingIdx == 0) _curLoop++;
        if (Loop == Forever || _curLoop < Loop) BeginDisplay();
    }

    /// <param name="configStr">For each template in order, "h:8" or "v:3": its direction and its seconds, joined by commas.</param>
    public void SetEditorItems(float interval, int loop, string? items, string? configStr)
    {
        Interval = interval;
        Loop = loop;
        editorItemList = EditorItem.Parse(items, objectPanel);
        itemConfigList = [];
        var entries = (configStr ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries);
        foreach (var (index, entry) in entries.Take(objectPanel.ChildCount).Index())
        {
            if (entry.Split(':') is not [var way, var time] || !EditorItem.IsNumber(time, out var seconds))
            {
                Log.Error("ui",
                    $"The entry '{entry}' of the ticker '{SceneObject.Path}' is skipped: it needs the form h:SECONDS or v:SECONDS");
                continue;
            }
            itemConfigList.Add(new()
            {
                name = objectPanel.Child(index).Name,
                direction = way == "h" ? MarqueeDirection.Horizontal : MarqueeDirection.Vertical,
                duration = seconds,
            });
        }
    }

    public void UseEditorValue() { }
}
