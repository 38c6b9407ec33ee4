using System.Numerics;
using System.Xml;
using Client.Common;
using Client.UI.Framework;
using Client.UI.Widgets.Lists.Scrolling;
using Engine.UI;
using Engine.UI.Meshes;

using static Client.UI.Framework.Xml.XmlUtil;
using Direction = Client.UI.Widgets.Lists.Scrolling.ZVUIScrollView.Direction;

namespace Client.Tools.Xml.Lists;

/// <summary>The base of the two kinds that scroll their children behind a mask.</summary>
abstract class XmlScrolling : XmlBase
{
    protected Direction direction;

    /// <summary>False if the content starts at the bottom or at the right.</summary>
    protected bool forward;

    (int x, int y) softness;

    protected bool ScrollsSideways => direction is Direction.Horizontal or Direction.Both;
    protected bool ScrollsUpright => direction is Direction.Vertical or Direction.Both;

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        direction = ParseDir(ReadString(node, "dir"));
        forward = ParseForward(ReadString(node, "drag"));
        softness = ReadVector2Int(node, "soft", emptyScrollSoftness);
        if (softness == emptyScrollSoftness)
            softness = (ScrollsSideways ? defaultScrollSoftness.x : 0, ScrollsUpright ? defaultScrollSoftness.y : 0);
    }

    protected abstract Direction ParseDir(string text);

    /// <summary>Gives the view its content, direction and mask, and has nested canvases take pointers only inside that mask.</summary>
    protected void SetUpView(ZVUIScrollView view)
    {
        view.Viewport = rooter;
        view.Content = header;
        view.direction = direction;
        view.SetDirect(direction);
        var mask = BindComponent<RectMask>(rooter)!;
        mask.Softness = new Vector2(softness.x, softness.y);
        view.InitClipProxy();
        foreach (var canvas in new Each<Canvas>(header, Reach.All)) canvas.SceneObject.Add<RectMask2DEventProxy>().mask = mask;
    }

    static bool ParseForward(string text) => text != "b";
}
