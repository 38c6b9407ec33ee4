/*
 * Builds a table from a "Grid/" style whose object tree must contain the rows panel and the item
 * pool. OnParse reads the column and row settings, OnGenerate passes them to a ZVUIGrid, and
 * OnDecorate gives the nested parts their layouts through AddLayout. The root's layout runs last,
 * once those of its parts are configured.
 */
using System.Xml;
using Client.UI.Framework;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Lists;
using Engine.UI.Layout;

using static Client.UI.Framework.Xml.XmlUtil;
using Align = Client.UI.Widgets.Layout.ZVUILayout.Align;

namespace Client.Tools.Xml.Lists;

/// <summary>A table. Its style has the rows and lines, and its children are the templates of what the cells show.</summary>
sealed class XmlGrid : XmlBase
{
    /// <summary>
    /// These resolve to "grid_root/objects_panel" and "grid_root/item_pool". The first shares
    /// XmlList.PanelName, so renaming that constant also changes what a grid style must contain.
    /// </summary>
    const string Root = "grid_root", Rows = Root + "/" + XmlList.PanelName, Pool = Root + "/item_pool";

    string widthConfig = "";
    int colNum, rowVerticalPadding, editorRowNum, highlightRow;

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        style = ReadString(node, "st");
        widthConfig = ReadString(node, "col_st", "1:1");
        colNum = ReadInt(node, "col");
        rowVerticalPadding = ReadInt(node, "padding");
        editorRowNum = ReadInt(node, "row");
        highlightRow = ReadInt(node, "rhl", -1);
    }

    public override void OnGenerate(RectTransform parent)
    {
        var instance = RequireStyle("Grid/" + style, parent);
        // The pool goes to Adopt as the holder of the child templates, apart from the rows panel
        // that ZVUIGrid fills.
        var grid = Adopt(instance, name + "_grid", RequirePart(instance, Pool)).SceneObject.Add<ZVUIGrid>();
        grid.objPanel = RequirePart(instance, Rows);
        grid.columnNum = colNum;
        grid.rowVerticalPadding = rowVerticalPadding;
        grid.m_col_style = widthConfig;
        grid.SetEditorValue(editorRowNum, highlightRow);
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        Layout.align = align;
        Layout.margin = margin;
        Layout.autoHeight = true;
        ZVUIUtils.SetSize(rooter, size);
        // Both the grid root and the rows start at the element's size and may then change height
        // with their content.
        foreach (var (path, place) in (ReadOnlySpan<(string, Align)>)[(Root, Align.TopCenter), (Rows, Align.Auto)])
        {
            var layout = AddLayout(path, place);
            layout.autoHeight = true;
            ZVUIUtils.SetSize(layout.rectTransform, size);
        }
        foreach (var path in (ReadOnlySpan<string>)[Root + "/big_bg", Root + "/big_frame_bg"])
        {
            // The two frames are optional, and a style without them is accepted. Those present
            // take their extent from the rows and are set against the root.
            if (rooter.Find(path) == null) continue;
            var frame = AddLayout(path, Align.Extend);
            frame.extendSrc = RequirePart(rooter, Rows);
            frame.extendDst = rooter;
        }
        // Unlike the frames, both pool templates are required, because AddLayout looks them up
        // with RequirePart.
        AddLayout(Pool + "/grid_list_item", Align.Auto);
        AddLayout(Pool + "/row_line_item", Align.Auto);
        Layout.LayoutView(null);
    }

    ZVUILayout AddLayout(string path, Align place)
    {
        var layout = BindComponent<ZVUILayout>(RequirePart(rooter, path))!;
        layout.align = place;
        return layout;
    }
}
