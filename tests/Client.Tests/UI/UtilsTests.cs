using System.Numerics;
using Client.UI.Framework;
using Client.UI.Framework.Older;
using Client.UI.Kit;
using Client.UI.Widgets.Layout;
using Engine;
using Engine.Objects;
using Engine.Rays;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Xunit;

namespace Client.Tests.UI;

public sealed class UtilsTests : UITest
{
    [Theory]
    [InlineData(0.5f, 0.5f, false)]
    [InlineData(0.5f, 0.5f, true)]
    [InlineData(0, 1, false)]
    [InlineData(0.8f, 0.1f, true)]
    public void Aligning_never_moves_an_element(float parentPivotX, float parentPivotY, bool setPivot)
    {
        var parent = Box("parent", Root, 400, 300, 50, -20);
        parent.Pivot = new Vector2(parentPivotX, parentPivotY);
        Vector3[] before = new Vector3[4], after = new Vector3[4];
        foreach (var horizontal in Enum.GetValues<HorizontalAlignMode>())
        {
            foreach (var vertical in Enum.GetValues<VerticalAlignMode>())
            {
                var rect = Box("child", parent, 120, 40, 30, 70);
                rect.Pivot = new Vector2(0.25f, 1);
                rect.LocalScale = new Vector3(2, 1, 1);
                rect.LocalEuler = new Vector3(0, 0, 30);
                rect.GetWorldCorners(before);
                ZVUIUtils.SetAlign(rect, horizontal, vertical, setPivot);
                rect.GetWorldCorners(after);
                for (var i = 0; i < 4; i++) Near(before[i].X, before[i].Y, after[i].AsVector2());
                var x = (int)horizontal;
                var y = (int)vertical;
                Near(x == 3 ? 0 : x / 2f, y == 3 ? 0 : 1 - y / 2f, rect.AnchorMin);
                Assert.Equal(setPivot ? (rect.AnchorMin + rect.AnchorMax) / 2 : new Vector2(0.25f, 1), rect.Pivot);
            }
        }
    }

    [Fact]
    public void Resizing_keeps_the_pivot_under_stretched_anchors()
    {
        var rect = Box("child", Box("parent", Root, 400, 300));
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.Pivot = new Vector2(0, 1);
        rect.SizeDelta = new Vector2(-300, -250);
        var min = rect.OffsetMin;
        var max = rect.OffsetMax;
        ZVUIUtils.SetSize(rect, new Vector2(150, 80));
        Near(0, -30, rect.OffsetMin - min);
        Near(50, 0, rect.OffsetMax - max);
    }

    [Fact]
    public void Bounds_count_what_they_are_asked_to()
    {
        var content = Box("content", Root, 100, 100, 300, 0);
        content.LocalScale = new Vector3(2, 2, 0);
        Box("picture", content, 20.4f, 20, 100).SceneObject.Add<Image>();
        Box("inactive", content, 20, 20, -100).SceneObject.Active = false;
        Box("ignored", content, 20, 20, 0, 100).SceneObject.Add<ZVUILayout>().ignoreSelf = true;

        Near(220.2f, 160, ZVUIUtils.CalculateRelativeBounds(content).Size.AsVector2());
        Near(160.2f, 100, ZVUIUtils.CalculateRelativeBounds(content, content, false, true, false).Size.AsVector2());
        Near(500, 0, ZVUIUtils.CalculateRelativeBounds(Root, content, false, true, true).Center.AsVector2());
        Near(20, 20, ZVUIUtils.GetUIBounding(content).Size.AsVector2());
        Near(200, 200, ZVUIUtils.CalculateAbsoluteBounds(content).Size.AsVector2());
        Assert.Equal(default(Bounds), ZVUIUtils.CalculateAbsoluteBounds(content.Find("inactive")));
        Assert.Equal(default(Bounds), ZVUIUtils.CalculateRelativeBounds(content, content, true, false, true));
    }

    [Theory]
    [InlineData(nameof(ZVUIUtils.RemoveParam), "[3][4]item=item a[1]b=b item=item a[b=b")]
    [InlineData(nameof(ZVUIUtils.GetPngDirName),
        "1f600.png=emoji 2764-fe0f.png=emoji bg_shop_01.png=bg_shop bg_x=bg icon_gold=icon star-1=star _a-b=_a plain=others")]
    [InlineData(nameof(ZVUIUtils.Camel2Under), "MyButton=my_button ABC=a_b_c =")]
    [InlineData(nameof(ZVUIUtils.Under2Camel), "a_bc_d=ABcD a__b=AB =")]
    public void Names_are_converted(string function, string cases)
    {
        var convert = typeof(ZVUIUtils).GetMethod(function)!.CreateDelegate<Func<string, string>>();
        Assert.All(cases.Split(' ').Select(static pair => pair.Split('=')), pair => Assert.Equal(pair[1], convert(pair[0])));
    }

    [Fact]
    public void Paths_begin_at_the_window()
    {
        var window = Window("Shop").Transform;
        var button = Box("ok", Box("page", window));
        Assert.Equal("Shop_uiwindow/page/ok", ZVUIUtils.GetTransPath(button));
        Assert.Equal("page/ok", ZVUIUtils.GetTransPathUntil(button, "_uiwindow", false));
        Assert.Equal("ZVUIManager/Loading/Shop_uiwindow/page/ok", ZVUIUtils.GetTransPathUntil(button, "_scene", false));
        Assert.Equal(("page/ok", "", null), (ZVUIUtils.GetRelativePath(window, button), ZVUIUtils.GetRelativePath(button, button),
            ZVUIUtils.GetRelativePath(button, window)));
    }

    [Fact]
    public void Click_areas_outlines_and_masks_decide_what_is_hit()
    {
        var window = Window("Shop").Transform;
        var button = Box("button", window, 100, 60);
        button.SceneObject.Add<Image>().RaycastTarget = false;
        ZVUIUtils.SetClickArea(button, new Vector2(200, 20), new Vector2(50, 0));
        Assert.Equal(("button", null, null), (HitAt(140, 0), HitAt(-55, 0), HitAt(0, 20)));
        Near(200, 20, ZVUIUtils.GetClickSize(button));

        var triangle = Box("triangle", window, 100, 100, 0, 200).SceneObject;
        triangle.Add<Image>();
        var area = triangle.Add<PolygonEventArea>();
        var outline = triangle.Add<PolygonArea>();
        area.polygonArea = outline;
        outline.Points = [new(-50, -50), new(0, 50), new(50, -50)];
        Assert.Equal(("triangle", null), (HitAt(0, 240), HitAt(-40, 240)));

        triangle.Add<RectMask2DEventProxy>().mask = Box("mask", window, 100, 40, 0, 200).SceneObject.Add<RectMask>();
        Assert.Equal(("triangle", null), (HitAt(0, 210), HitAt(0, 240)));
    }

    [Theory]
    [InlineData(0, false, true)]
    [InlineData(80, false, false)]
    [InlineData(0, true, true)]
    [InlineData(80, true, false)]
    public void A_spinner_covers_the_button_that_a_refresh_put_in_its_place(float newX, bool destroysOld, bool stays)
    {
        RectTransform old = Box("[1]buy", Root), fresh = Box("[2]buy", Root, x: newX);
        old.SceneObject.Add<KitButton>();
        fresh.SceneObject.Add<KitButton>();
        var spinner = Box("spinner", Root).SceneObject.Add<WeakLoadController>();
        spinner.button = old;
        Frame();
        Assert.False(old.SceneObject.Active);

        old.SceneObject.Active = true;
        old.AnchoredPosition = new Vector2(0, 200);
        if (destroysOld) old.SceneObject.DestroyNow();
        Frame();
        Assert.Equal((stays, !stays), (spinner.IsAlive(), fresh.SceneObject.Active));
        if (stays) spinner.Enabled = false;
        Frame();
        Assert.Equal((false, true), (spinner.IsAlive(), fresh.SceneObject.Active));
    }
}
