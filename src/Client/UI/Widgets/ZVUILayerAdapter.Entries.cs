using System.Diagnostics.CodeAnalysis;
using Client.Common;
using Client.UI.Framework;
using Engine;
using Engine.Drawing.Painting;
using Engine.Objects;
using Engine.UI;

namespace Client.UI.Widgets;

/// <summary>The register of a window's canvases and renderers.</summary>
sealed partial class ZVUILayerAdapter
{
    /// <summary>All canvases come before all renderers, whose orders depend on theirs.</summary>
    [Setting] List<ZVUILayerSortEntry> sortEntryList = [];

    /// <summary>The same entries, by the instance id of their canvas or renderer.</summary>
    readonly Dictionary<int, ZVUILayerSortEntry> _sortEntryDict = [];

    /// <summary>The entry of a canvas or renderer, made and registered if need be. Null for any other component.</summary>
    public ZVUILayerSortEntry? GetSortEntry(Component? comp) => comp != null && comp is Drawable drawable ? EntryOf(drawable) : null;

    public void AddSortEntry(ZVUILayerSortEntry? entry)
    {
        if (IsGone(entry) || IsRegistered(entry)) return;
        Register(entry);
        if (_zvUIWindow != null) UpdateEntry(entry);
    }

    /// <summary>The entry stays on its object, and this window doesn't register it again by itself.</summary>
    public void RemoveSortEntry(ZVUILayerSortEntry? entry)
    {
        if (entry is not null && Unregister(entry)) Log.RoutineError("ui", "RemoveSortEntry");
    }

    public void RemoveInvalidEntry()
    {
        if (sortEntryList.RemoveAll(static entry => IsGone(entry)) > 0) UpdateSortEntryDict();
    }

    public void UpdateSortEntryDict()
    {
        _sortEntryDict.Clear();
        foreach (var entry in sortEntryList)
        {
            if (IsGone(entry)) continue;
            _sortEntryDict[entry.renderComp!.InstanceId] = entry;
            entry.Owner = this;
        }
    }

    ZVUILayerSortEntry EntryOf(Drawable part)
    {
        if (_sortEntryDict.TryGetValue(part.InstanceId, out var known) && known != null && known.renderComp == part) return known;
        var entry = SavedEntry(part);
        if (entry is null)
        {
            entry = part.SceneObject.Add<ZVUILayerSortEntry>();
            entry.renderComp = part;
            entry.originOrder = part.SortingOrder;
        }
        if (!ReferenceEquals(entry.Owner, this)) Register(entry);
        return entry;
    }

    /// <summary>The entry that a template or another window left on the part's object.</summary>
    static ZVUILayerSortEntry? SavedEntry(Drawable part)
    {
        ZVUILayerSortEntry? found = null;
        foreach (var entry in new Each<ZVUILayerSortEntry>(part.Transform, Reach.Self))
            if (entry.renderComp == part) found = entry;
        return found;
    }

    void Register(ZVUILayerSortEntry entry)
    {
        if (entry.Owner != null) entry.Owner.Unregister(entry);
        entry.Owner = this;
        sortEntryList.Insert(entry.renderComp is Canvas ? 0 : sortEntryList.Count, entry);
        _sortEntryDict[entry.renderComp!.InstanceId] = entry;

        // The part may arrive while this window is hidden, or come from a pool with the layer of another window.
        var part = entry.renderComp.SceneObject;
        if (ZVUIWindow.IsViewLayer(part.Layer) && ZVUIWindow.IsViewLayer(SceneObject.Layer)) part.Layer = SceneObject.Layer;
    }

    bool Unregister(ZVUILayerSortEntry entry)
    {
        if (entry.renderComp is { } part) _sortEntryDict.Remove(part.InstanceId);
        return sortEntryList.Remove(entry);
    }

    bool IsRegistered(ZVUILayerSortEntry entry) => ReferenceEquals(_sortEntryDict.GetValueOrDefault(entry.renderComp!.InstanceId), entry);

    static bool IsGone([NotNullWhen(false)] ZVUILayerSortEntry? entry) => entry == null || entry.renderComp == null;
}
