using Client.Resources.Older;
using Engine.Objects;
using Engine.UI.Layout;
using Testing;
using Xunit;

namespace Client.Tests.Older;

public sealed class InstancePoolTests : Headless
{
    readonly ObjInstantian _pool = new();

    static Transform Root(params string[] children)
    {
        var root = new SceneObject("root").Transform;
        foreach (var name in children) new SceneObject("shadow_trans", RectTransform.Create(name, root));
        return root;
    }

    static (float, float)[] Places(List<Transform> items) => [.. items.Select(item => (item.LocalPosition.X, item.LocalPosition.Y))];

    [Fact]
    public void Items_form_a_grid_and_are_reused()
    {
        var root = Root("item");
        _pool.Init(root, root.Child(0).SceneObject, 40, 100, 3);
        var items = _pool.Instantiate(7, re_pos: true);
        Assert.Equal([(0, -20), (100, -20), (200, -20), (0, -60), (100, -60), (200, -60), (0, -100)], Places(items));
        Assert.Equal([items[6]], items.Where(item => !item.Child(0).SceneObject.Active));
        Assert.Equal(items[..2], _pool.Instantiate(2, re_pos: false));
        Assert.Equal((7, 2), (root.ChildCount, items.Count(item => item.SceneObject.Active)));

        items[2].SceneObject.DestroyNow();
        Expect("[SetActive go null].");
        Assert.Same(items[3], _pool.AddItem());
    }

    [Fact]
    public void Groups_stand_below_each_other_in_centred_rows()
    {
        _pool.Init(Root("tile", "line"), [new("tile", 40, 100, 3), new("line", 30, 300, 1)]);
        var items = new List<Transform>();
        _pool.GopInstantiate(7, ref items, 0, true, 0);
        Assert.Equal([(-100, -20), (0, -20), (100, -20), (-100, -60), (0, -60), (100, -60), (-100, -100)], Places(items));
        _pool.GopInstantiate(1, ref items, 1, false, 0);
        Assert.Equal([(0, -136.5f)], Places(items));
        Expect("ERROR, NO THIS OBJECT");
        _pool.GopInstantiate(1, ref items, 2, false, 0);
    }

    [Fact]
    public void The_template_outlives_deleting_and_clearing()
    {
        var root = Root("item", "item");
        _pool.Init(root, 0, 0, 1, force_bouns: false);
        _pool.DeleteItem(root.Child(0));
        _pool.Instantiate(3, re_pos: true);
        _pool.Clear();
        Assert.Equal(1, root.ChildCount);
        Assert.True(_pool.AddItem().SceneObject.Active && _pool.AddItem().SceneObject.Active);
    }

    [Fact]
    public void Named_pools_hand_out_by_the_templates_name()
    {
        var named = new NamedInstancePool();
        var root = Root("a", "b", "b");
        named.Init(Root());
        named.Add(new SceneObject("camera"));
        var camera = named.Get("camera")!;
        named.Return(camera);
        Assert.Same(camera, named.Get("camera"));
        named.Destory("camera");
        Assert.True(camera == null && named.Get("camera") == null);
        named.Add(new SceneObject("lamp"));
        var lamp = named.Get("lamp");
        named.Clear();
        Assert.True(lamp == null && !named.Check("lamp"));

        var list = new ListItemPool();
        list.Init(root);
        var last = list.AddItem("b");
        Assert.Equal((2, last, null), (root.ChildCount, root.Child(1), list.AddItem("c")));
        list.ReturnItems();
        Assert.Equal(0, root.ChildCount);
    }
}
