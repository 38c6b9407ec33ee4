/*
 * Owns a finished window tree, which can be written as a template, copied into a preview or
 * destroyed. ShowPreview works on a copy, so preview entries never get into the template. Fill
 * walks down the copy and stops at a list, list view, ticker or filled grid. The first three hand
 * each entry to FillEntry, which calls Fill again for the widgets inside it.
 */
using Client.Tools.Xml.Pages;
using Client.UI.Framework;
using Client.UI.Widgets;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Lists;
using Client.UI.Widgets.Tabs;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Texts;

namespace Client.Tools.Xml;

/// <summary>What WindowBuilder has made: a tree that never wakes. Disposing destroys it.</summary>
sealed class BuiltWindow(RectTransform root) : IDisposable
{
    /// <summary>
    /// Taken at construction, so the root must have a parent by then. Dispose destroys this holder
    /// and the root with it.
    /// </summary>
    readonly SceneObject _holder = root.Parent!.SceneObject;

    public RectTransform Root => root;

    /// <summary>Sprites are named by their atlas. Fonts are left out, since labels name theirs.</summary>
    public static byte[] TemplateOf(SceneObject tree) => TemplateFile.Write(tree, static asset => asset switch
    {
        Sprite sprite => ZVUITextureIndex.ReferenceTo(sprite),
        Font => "",
        _ => null,
    });

    public byte[] ToTemplate() => TemplateOf(root.SceneObject);

    /// <summary>Shows a copy in which lists, tables, tickers, rewards and tabs have the preview content that the XML gives them.</summary>
    public RectTransform ShowPreview(Transform parent)
    {
        var copy = (RectTransform)root.SceneObject.Copy(parent).Transform;
        copy.Name = root.Name;
        Fill(copy);
        // Comes after Fill, because the added entries change what there is to lay out.
        ZVUILayout.UpdateView(copy);
        return copy;
    }

    public void Dispose() => _holder.DestroyNow();

    /// <summary>Fills the outermost widgets. Each fills the widgets in its own entries.</summary>
    static void Fill(Transform at)
    {
        // Skips an inactive object together with all that lies below it.
        if (!at.SceneObject.Active) return;
        // The XML's tab name lacks the ending, so it is added here. The tab is switched before the
        // walk goes on, so the check for Active sees the tree as the chosen tab leaves it.
        if (at.Get<ZVUIAnimatedTabGroup>() is { } tabs)
            tabs.Active(tabs.editorActiveTabName + XmlTabs.TabEnding, needAnim: false, null, null);
        at.Get<ZVUIReward>()?.UseEditorValue();
        switch (at.Get<ZVUIEditorInterface>())
        {
            case ZVUIList list:
                // The array holds only nulls: its length sets the number of entries, and FillEntry
                // gets null as data. Returning afterwards keeps the walk from filling the same
                // entries twice.
                foreach (var (name, count) in list.editorItemList) list.AddItems(name, new object?[count], FillEntry);
                list.UpdateView();
                return;
            case ZVUIListView view:
                foreach (var (name, count) in view.editorItemList)
                    view.AddItemsByIndexOneType(name, true, count, view.AddSetItemFunc(FillEntry, clearExists: false));
                view.UpdateView(resetPos: true);
                // Selects the first entry of the selection's kind, or nothing if the view has no
                // such entry.
                if (view.selection != null && view.GetIdxList(view.selection.itemName) is [var first, ..]) view.SetSelectIndex(first);
                return;
            case ZVUIMarquee ticker:
                foreach (var (name, count) in ticker.editorItemList) ticker.AddItems(name, new object?[count], FillEntry, needClear: false);
                ticker.UpdateView(ticker.Interval, ticker.Loop);
                return;
            // A grid without columns or preview rows matches no case, so its children are walked
            // like a plain container's.
            case ZVUIGrid { columnNum: > 0, _editorRowNum: > 0 } grid:
                // The pool's last child names the kind of item for all cells.
                var pool = grid.Require<Transform>("grid_root/item_pool");
                // Labels cells row by row, counting from 1: with three columns, i = 5 gives "2,
                // 3".
                var cells = Enumerable.Range(0, grid._editorRowNum * grid.columnNum)
                    .Select(object? (i) => $"{i / grid.columnNum + 1}, {i % grid.columnNum + 1}");
                grid.AddItems(pool.Child(pool.ChildCount - 1).Name, [.. cells], ZVUIGrid.EditorSetItem, null);
                grid.UpdateView(grid.columnNum, grid.HighlightRow);
                return;
        }
        for (var i = 0; i < at.ChildCount; i++) Fill(at.Child(i));
    }

    static void FillEntry(RectTransform entry, object? data, int index)
    {
        ZVUIList.EditorSetItemValue(entry, data, index);
        Fill(entry);
    }
}
