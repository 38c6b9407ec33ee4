using Client.Resources.Pools;
using Client.Script;
using Client.UI.Framework;
using Engine.Objects;
using Testing;
using Xunit;

namespace Client.Tests.Bundles;

public sealed class TrimTests : Headless
{
    static void Add(ObjectPoolPro pool, string path)
    {
        pool.UpdateAbObjHash(path, path);
        pool.AddObject(path, new SceneObject(path));
    }

    [Theory]
    [InlineData("Prefab", "shown", false)]
    [InlineData("Prefab", "hidden", true)]
    [InlineData("Prefab", "destroyed", true)]
    [InlineData("Prefab", "parked", false)]
    [InlineData("Prefab", "white-listed", false)]
    [InlineData("Prefab", "loading", false)]
    [InlineData("View", "shown", false)]
    [InlineData("View", "hidden", false)]
    [InlineData("View", "closed", true)]
    [InlineData("View", "destroyed", true)]
    [InlineData("CityBuilding", "shown", false)]
    [InlineData("CityBuilding", "parked", true)]
    [InlineData("CityBuilding", "hidden", true)]
    [InlineData("Map", "hidden", false)]
    [InlineData("Map", "parked", true)]
    [InlineData("Texture", "shown", false)]
    [InlineData("Texture", "hidden", true)]
    public void A_bundle_goes_when_its_pool_allows_it(string name, string state, bool goes)
    {
        ResMgr.Init();
        var pool = ResMgr.pool_dic[name];
        var user = new SceneObject("user") { Active = state is "shown" or "parked" or "closed" };
        if (state == "closed") user.Layer = ZVUIWindow.GetUIHideLayer();
        Add(pool, "a/b");
        pool.UpdateAbObjHash("a/b", "a/unloaded");
        pool.AddTrans("A/b", user);
        if (state == "destroyed") user.DestroyNow();
        if (state == "parked") user.Transform.Position = ResMgr.hide_pos;
        if (state == "white-listed") ResMgr.SetWhiteList(name, "A/B", true);
        if (state == "loading") pool.UpdateObjPoolFromResource("a/unloaded", false, null);
        List<string> deleted = [];
        ResMgr.AddDeleteCallback(name, deleted.Add);

        ResMgr.ClearAllUnusedObj();
        Assert.Equal(!goes, pool.ContainsObj("a/b"));
        Assert.Equal(goes ? ["a/b", "a/unloaded"] : [], deleted);
        Assert.Equal(goes && name != "Texture", ZVUtil.IsTransNull(user.Transform));
    }

    [Fact]
    public void Every_tenth_addition_trims_the_least_recently_used_and_spares_the_newest()
    {
        var pool = new ObjectPoolPro("test", "ui", 2, true, 10);
        for (var i = 1; i <= 9; i++) Add(pool, $"{i}");
        Assert.Equal(9, pool.GetUsedSize());
        pool.GetObject("1", out _);
        Add(pool, "10");
        Assert.Equal(["1", "10"], pool.GetObjectHash().Keys.Order());

        pool.m_max_size = 0;
        pool.m_update_rate = 1;
        Add(pool, "11");
        Assert.Equal(["11"], pool.GetObjectHash().Keys);
    }

    [Fact]
    public void The_atlases_of_the_UI_outlast_a_trim()
    {
        ResMgr.Init();
        var pool = ResMgr.pool_dic[POOL_TYPE.SpriteAtlas];
        pool.m_min_size = 0;
        Add(pool, "spriteatlas/atlas_ugui/game_ref");
        Add(pool, "spriteatlas/high_quality/trees");
        ResMgr.ClearAllUnusedObj(POOL_TYPE.SpriteAtlas);
        Assert.Equal(["spriteatlas/atlas_ugui/game_ref"], pool.GetObjectHash().Keys);
    }

    [Theory]
    [InlineData(false, 1024, 20, 1)]
    [InlineData(true, 1024, 70, 1)]
    [InlineData(false, 1025, 70, 5)]
    public void Capacities_follow_the_device(bool readsEtc2, int memory, int textures, int heroes)
    {
        var sizes = ResMgr.MakePools(readsEtc2, memory).ToDictionary(pool => pool.m_pool_key, pool => pool.m_max_size);
        Assert.Equal((33, textures, heroes), (sizes.Count, sizes["RawTexture"], sizes["Hero"]));
    }
}
