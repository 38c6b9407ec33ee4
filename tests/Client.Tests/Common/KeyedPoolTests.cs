using Client.Common.Containers;
using Client.Resources.Pools;
using Engine.Objects;
using Testing;
using Xunit;

namespace Client.Tests.Common;

public class KeyedPoolTests : Headless
{
    readonly List<string> _removed = [];

    ObjectPool<string, string> Pool(int size, params string[] keys)
    {
        var pool = new ObjectPool<string, string>(size) { HandleRemove = (key, _) => _removed.Add(key) };
        foreach (var key in keys) pool.AddObject(key, key);
        return pool;
    }

    static string Keys<T>(ObjectPool<string, T> pool) => string.Join(' ', pool.GetObjectHash().Keys.Order());

    [Fact]
    public void The_one_not_used_for_longest_goes()
    {
        var pool = Pool(3, "a", "b", "c");
        Assert.Equal("a", pool["a"]);
        Assert.True(pool.ContainsKey("b"));
        pool.AddObject("c", "other");
        pool.AddObject("d", "d");
        pool.AddObject("e", "e");
        Assert.Equal(["b", "a"], _removed);
        Assert.Equal("other", pool["c"]);
        Assert.Equal(3, pool.GetUsedSize());
    }

    [Fact]
    public void Bundles_go_together()
    {
        var pool = Pool(3);
        pool.CanRemove = (_, _) => true;
        pool.AddObject("A1", "", "P");
        pool.AddObject("B", "", "Q");
        pool.AddObject("A2", "", "P");
        pool.AddObject("C", "", "R");
        Assert.Equal("B C", Keys(pool));
        Assert.Equal(["A1"], _removed);
        Assert.Equal(["A1", "A2"], pool.GetSameAssetBundleKeyList("A2"));

        // The bundle that is being added to is not evicted.
        pool.AddObject("C2", "", "R");
        pool.AddObject("C3", "", "R");
        Assert.Equal("C C2 C3", Keys(pool));
        pool.SetMaxPoolSize(1);
        pool.AddObject("C4", "", "R");
        Assert.Equal("C C2 C3 C4", Keys(pool));
        pool.ClearObjList();
        Assert.Equal(["A1", "B", "C4", "C3", "C2", "C"], _removed);
    }

    [Fact]
    public void Callbacks_may_change_the_pool()
    {
        var pool = Pool(3, "a", "b", "c");
        pool.HandleRemove = (key, value) =>
        {
            _removed.Add(key);
            if (key == "a") pool.AddObject(key, value);         // still in use
        };
        pool.DeleteObject("a");
        pool.DeleteObject("absent");
        Assert.Equal("a b c", Keys(pool));
        pool.HandlePreAddCallback = () => pool.DeleteObject("c");
        pool.AddObject("d", "d");
        Assert.Equal("a b d", Keys(pool));
        pool.HandlePreAddCallback = null;
        pool.CanRemove = (key, _) =>
        {
            if (key == "d") pool.Clear();
            return false;
        };
        pool.ClearObjList();
        Assert.Equal(["a", "c"], _removed);
    }

    [Fact]
    public void Destroyed_values_are_forgotten()
    {
        var pool = new ObjectPool<string, SceneObject>(2) { HandleRemove = (key, _) => _removed.Add(key) };
        var simple = new ObjectPoolNew<string, SceneObject>(0);
        var window = new SceneObject("window");
        pool.AddObject("window", window);
        simple.AddObject("window", window);
        simple.AddObject("other", new SceneObject("other"));
        Assert.True(simple["window"].IsAlive());
        Assert.Equal(["other", "window"], simple.KeyList);

        window.DestroyNow();
        Assert.True(pool.ContainsKey("window"));
        SceneObject? found = null;
        Assert.False(pool.GetObject("window", ref found));
        Assert.Same(window, found);
        Assert.False(simple.GetObject("window", ref found));
        Assert.Equal((0, 1), (pool.GetObjectSize(), simple.GetObjectSize()));
        simple.ClearObjList();
        Assert.False(simple.ContainsKey("other") || simple.KeyList.Count > 0);
        Assert.Empty(_removed);
    }
}
