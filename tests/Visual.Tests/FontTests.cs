/*
 * Keeps one large text on the screen while asset data is loaded, its fonts are reset and the data
 * is loaded again. The text is first compared with one picture after UpdateAssets, then with a
 * second picture after each step of the loop.
 */
using Client.App;
using Client.Resources;
using Client.UI.Framework;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Texts;
using Xunit;

namespace Visual.Tests;

public sealed class FontTests : Drawn
{
    [Fact]
    public void A_text_on_the_screen_is_never_without_letters_while_its_font_comes_and_goes()
    {
        var camera = new SceneObject("camera") { Tag = Tag.MainCamera }.Add<Camera>();
        camera.CullingMask = 0;
        var text = RectTransform.Create("text", ZVUIManager.Instance.Transform).SceneObject.Add<Text>();
        text.Content = "Quillarbet";
        text.Font = ZVUIManager.defaultFont;
        text.FontSize = 200;
        text.Anchor = TextAnchor.MiddleCenter;
        text.VerticalOverflow = true;
        text.HorizontalOverflow = true;
        text.SceneObject.Layer = Layers.UI;
        StartSampleServer();
        ConfigUtil.Init();
        UpdateAssets();
        Check("font-built-in");

        // One picture serves all three steps, so text that vanishes or changes its look after any
        // of them fails.
        foreach (var step in (Action[])[BaseBundleMgr.InitData, FontMgr.GetInsance().Reset, BaseBundleMgr.InitData])
        {
            step();
            Frame();
            Check("font-downloaded");
        }
    }
}
