using System.Numerics;
using Client.UI.Widgets;
using Engine;
using Engine.UI.Controls;
using Engine.UI.Meshes;
using Xunit;

namespace Client.Tests.UI;

public sealed class ImageHelperTests : UITest
{
    /// <summary>Where an effect puts the lower right corner of a picture that fills a rectangle of 100 by 100.</summary>
    static Vector3[] LowerRightCorners(MeshEffect effect)
    {
        var mesh = new MeshBuilder();
        mesh.AddQuad(new Vector2(-50), new Vector2(50), Color.White, Vector2.Zero, Vector2.One);
        effect.ModifyMesh(mesh);
        return [.. mesh.Vertices.ToArray().Where(static vertex => vertex.Uv == Vector2.UnitX).Select(static vertex => vertex.Position)];
    }

    [Fact]
    public void Mirrored_quarters_meet_in_the_middle_and_a_flip_swaps_corners()
    {
        var mirror = Box("mirrored", Root).SceneObject.Add<ZVUIImageMirror>();
        mirror.vertical = true;
        mirror.horizontal = true;
        Assert.Equal(new Vector3[4], LowerRightCorners(mirror));

        var flip = Box("flipped", Root).SceneObject.Add<ZVUIImageFlip>();
        flip.FlipType = ZVUIImageFlip.EFlipType.HorizontalAndVertical;
        Assert.Equal([new Vector3(-50, 50, 0)], LowerRightCorners(flip));
    }

    [Fact]
    public void Components_follow_their_toggle()
    {
        var item = Box("toggle", Root).SceneObject;
        item.Active = false;
        var toggle = item.Add<Toggle>();
        var toggled = item.Add<ZVUIToggledComponents>();
        Image on = Box("on", Root).SceneObject.Add<Image>(), off = Box("off", Root).SceneObject.Add<Image>();
        toggled.activate = [on];
        toggled.deactivate = [off];
        item.Active = true;
        Assert.Equal((false, true), (on.Enabled, off.Enabled));
        toggle.Checked = true;
        Assert.Equal((true, false), (on.Enabled, off.Enabled));
    }
}
