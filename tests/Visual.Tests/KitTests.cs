using System.Numerics;
using Client.UI.Framework;
using Client.UI.Kit;
using Engine;
using Engine.Drawing;
using Engine.UI.Layout;
using Xunit;

namespace Visual.Tests;

public sealed class KitTests : Drawn
{
    [Fact]
    public void Widgets_of_a_panel_are_drawn_by_depth()
    {
        ZVUIManager.Init(null);
        var panel = RectTransform.Create("panel", ZVUIManager.root).SceneObject.Add<KitPanel>();
        KitSprite Sprite(Color color, int depth)
        {
            var sprite = RectTransform.Create("sprite", panel.Transform).SceneObject.Add<KitSprite>();
            (sprite.Color, sprite.Depth, sprite.RectTransform.SizeDelta) = (color, depth, new Vector2(2000));
            return sprite;
        }
        static Color32 Drawn()
        {
            Frame();
            return Screenshot.Take().Pixels[0];
        }
        var red = Sprite(new Color(1, 0, 0), 2);
        Sprite(new Color(0, 0, 1), 1);
        Assert.Equal(new Color32(255, 0, 0), Drawn());
        red.Depth = 1;
        Assert.Equal(new Color32(0, 0, 255), Drawn());
    }
}
