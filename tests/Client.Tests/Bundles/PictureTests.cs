using System.Runtime.CompilerServices;
using Client.Resources.Pools;
using Client.UI.Facade;
using Engine;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Xunit;

namespace Client.Tests.Bundles;

/// <summary>Pictures that are set by path: the pools don't know who shows them.</summary>
public sealed class PictureTests : BundleTest
{
    readonly Image _image = RectTransform.Create("image").SceneObject.Add<Image>();

    [Fact]
    public void A_picture_outlives_its_place_in_the_pool_while_something_shows_it()
    {
        WriteBundle("ui", "p/shown", "shown.svg");
        WriteBundle("ui", "p/texture", "texture.svg");
        Start();
        var shown = ShowAndDrop();
        GC.Collect();
        Assert.True(shown.IsAlive);

        _image.Sprite = null;
        GC.Collect();
        Assert.False(shown.IsAlive);
    }

    /// <summary>A method of its own, because unoptimized code keeps what it has used until it returns.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    WeakReference ShowAndDrop()
    {
        var raw = RectTransform.Create("raw").SceneObject.Add<RawImage>();
        ZVUINew.SetUGUIImage("p/shown", "shown", _image.Transform);
        ResMgr.LoadTexture("p/texture", texture => raw.Texture = texture, is_syn: true);
        foreach (var name in (string[])[POOL_TYPE.Prefab, POOL_TYPE.RawTexture])
        {
            Pool(name).UpdatePoolObjSize("");
            Pool(name).ClearObj();
            Assert.Equal(0, Pool(name).GetUsedSize());
        }
        Assert.Equal((8, 8), (_image.MainTexture?.Width, raw.MainTexture?.Width));
        Assert.Equal(new Color32(255, 0, 0), _image.MainTexture!.Pixels[0]);            // it can still be read
        return new WeakReference(_image.Sprite);
    }

    [Fact]
    public void A_picture_that_arrives_late_does_not_replace_a_newer_one()
    {
        WriteBundle("dyn_resource_icon", "later_a", "later_a.svg");
        WriteBundle("dyn_resource_icon", "b", "b.svg");
        WriteBundle("ui", "p/later_c", "later_c.svg");
        Start();
        ZVUINew.SetUGUIImage("p/later_c", "later_c", _image.Transform);
        Assert.False(ResMgr.LoadUGUIIcon("later_a", _image.SceneObject, null, is_syn: true));
        Assert.True(ResMgr.LoadUGUIIcon("b", _image.SceneObject, null, is_syn: true));
        PlayUntil(() => Pool(POOL_TYPE.Texture).ContainsObj("later_a") && Pool().ContainsObj("p/later_c"));
        Assert.Equal("b", _image.Sprite?.Name);
    }
}
