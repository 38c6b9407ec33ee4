using System.Numerics;
using Engine.Objects;
using Testing;
using Xunit;

namespace Engine.Tests.Objects;

public sealed class TransformTests : Headless
{
    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"expected {expected}, got {actual}");

    [Fact]
    public void Places_follow_the_tree()
    {
        var parent = new SceneObject("parent").Transform;
        var child = new SceneObject("child", parent).Transform;
        child.LocalPosition = new Vector3(0, 0, 2);
        Near(new Vector3(0, 0, 2), child.Position);
        parent.LocalEuler = new Vector3(0, 90, 0);
        parent.LocalScale = new Vector3(1, 1, 3);
        parent.LocalPosition = new Vector3(10, 0, 0);
        Near(new Vector3(16, 0, 0), child.Position);
        Near(new Vector3(1, 1, 3), child.WorldScale);
        child.Position = new Vector3(13, 5, 0);
        Near(new Vector3(0, 5, 1), child.LocalPosition);
        Near(new Vector3(1, 2, 3), child.ToLocal(child.ToWorld(new Vector3(1, 2, 3))));
        parent.LocalScale = Vector3.Zero;
        Near(parent.Position, child.Position);
        Near(-child.LocalPosition, child.ToLocal(new Vector3(4, 4, 4)));
    }

    [Fact]
    public void Another_parent_keeps_the_place_in_the_world_or_the_local_one()
    {
        var parent = new SceneObject("parent").Transform;
        parent.LocalPosition = new Vector3(1, 2, 3);
        parent.LocalEuler = new Vector3(20, 30, 40);
        parent.LocalScale = new Vector3(2, 2, 2);
        var item = new SceneObject("item").Transform;
        item.LocalPosition = new Vector3(5, 0, 0);
        item.LocalEuler = new Vector3(0, 45, 0);
        item.SetParent(parent);
        Near(new Vector3(5, 0, 0), item.Position);
        Near(new Vector3(0, 45, 0), item.Euler);
        Near(Vector3.One, item.WorldScale);
        Near(Vector3.One / 2, item.LocalScale);
        var local = item.LocalPosition;
        item.SetParent(null, keepWorld: false);
        Near(local, item.Position);
        Assert.Throws<InvalidOperationException>(() => parent.Parent = new SceneObject("x", parent).Transform);
    }

    [Fact]
    public void Nothing_comes_into_the_tree_that_was_destroyed()
    {
        var gone = new SceneObject("gone").Transform;
        var parent = new SceneObject("parent").Transform;
        gone.SceneObject.DestroyNow();
        Action[] attempts = [() => gone.Parent = parent, () => parent.Parent = gone, () => _ = new SceneObject("child", gone),
            () => gone.SiblingIndex = 0];
        foreach (var attempt in attempts)
            Assert.Contains("'gone' was destroyed", Assert.Throws<InvalidOperationException>(attempt).Message);
        Assert.Equal([parent], Scenes.Scene.Roots);
        Assert.Equal(0, parent.ChildCount);
    }

    /// <summary>Without a depth limit, scripts could build a tree that overflows the stack.</summary>
    [Fact]
    public void Trees_are_neither_endless_nor_double()
    {
        var top = new SceneObject("top").Transform;
        var bottom = top;
        Assert.Contains("the tree would be deeper", Assert.Throws<InvalidOperationException>(() =>
        {
            for (var i = 0; i < 5000; i++) bottom = new SceneObject("x", bottom).Transform;
        }).Message);
        Assert.Throws<InvalidOperationException>(() => top.Parent = new SceneObject("above").Transform);
        Assert.Contains(top, Scenes.Scene.Roots);
        Assert.Throws<ArgumentException>(() => top.SceneObject.Add(typeof(Transform)));
    }

    [Fact]
    public void Siblings_can_be_reordered()
    {
        var parent = new SceneObject("parent").Transform;
        foreach (var name in new[] { "a", "b", "c" }) _ = new SceneObject(name, parent);
        parent.Child(0).SiblingIndex = 99;
        parent.Child(1).SiblingIndex = -1;
        Assert.Equal("cba", string.Concat(Enumerable.Range(0, 3).Select(i => parent.Child(i).Name)));
    }
}
