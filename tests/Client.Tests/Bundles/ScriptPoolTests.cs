using Client.Resources;
using Client.Resources.Pools;
using Client.Script;
using Engine.Lua;
using Engine.Objects;
using Xunit;

namespace Client.Tests.Bundles;

/// <summary>The calls by which scripts fetch bundles early and release them. Each builds its path in a way of its own.</summary>
public sealed class ScriptPoolTests : BundleTest
{
    readonly LuaEnv _lua = new();

    public ScriptPoolTests() => Classes.AddAll(_lua);

    object? Run(string script) => _lua.Run(script, "test").FirstOrDefault();

    [Fact]
    public void Each_release_finds_its_bundle()
    {
        ResMgr.Init();
        var level = Run("return ResMgr.GetResourceLevelPath()");
        (string Pool, string Path, string Script, bool Goes)[] rows =
        [
            ("Map", "map/oak", "UnLoadMapAsset('Map/Oak')", true),
            ("Materials", "materials/oak", "UnLoadMaterial('materials/oak')", true),
            ("BattleScene", "3dui/low/scene/ford", "UnLoadBattleScene('Ford', true)", true),
            ("BattleScene", "3dui/high/scene/ford", "UnLoadRPGBattleScene('ford_02', false)", true),
            ("SLGCharactor", $"3dui/{level}/slg_character/orla", "UnloadSLGCharator('Orla')", true),
            ("Prefab", "a/b", "SetPrefabWhiteList('A/b', true) ResMgr.UnLoadObject('a/b')", false),
            ("Prefab", "a/b", "SetPrefabWhiteList('a/B', false) ResMgr.UnLoadObject('a/b')", true),
            ("Effect", $"3dui/{level}/effects/fx_a", "SetEffectWhiteList('FX_a', true) ResMgr.ClearEffectObjList()", false),
            ("Effect", $"3dui/{level}/effects/fx_b", "ClearEffectObjList()", true),
            ("Charactor", "ui/high/character/orla", "SetCharacterWhiteList('Orla', true) ResMgr.ClearCharactorObjList()", false),
            ("Charactor", "ui/high/character/bram", "ClearCharactorObjList()", true),
            ("BattleScene", "3dui/high/scene/hill", "ClearBattleSceneObjList()", true),
        ];
        foreach (var (name, path, script, goes) in rows)
        {
            Hold(name, path);
            Run("ResMgr." + script);
            Assert.True(goes != Pool(name).ContainsObj(path), script);
        }
    }

    [Fact]
    public void A_script_can_take_back_its_delete_callback()
    {
        ResMgr.Init();
        Run("heard = '' function hear(path) heard = heard .. path end ResMgr.AddDeleteCallback('Prefab', hear)");
        Hold("Prefab", "a");
        Hold("Prefab", "b");
        Assert.Equal("a",
            Run("ResMgr.UnLoadObject('a') ResMgr.RemoveDeleteCallback('Prefab', hear) ResMgr.UnLoadObject('b') return heard"));
    }

    [Fact]
    public void Each_early_download_fetches_its_bundle()
    {
        for (var i = 1; i <= 4; i++) WriteBundle("ui", $"view/later{i}");
        foreach (var level in (string[])["high", "medium", "low"])
            for (var i = 5; i <= 6; i++) WriteBundle("ui", $"ui/{level}/character/later{i}");
        Start();
        var character = $"ui%{ResMgr.GetResourceLevelPath()}%character%";
        (string File, string Script, bool IsCounted)[] rows =
        [
            ("view%later1", "PreDownLoadAsset('ui', 'view/later1')", false),
            ("view%later2", "PreDownLoadAssetList('ui', { 'view/none', 'view/later2' }, 1, true)", false),
            ("view%later3", "PreDownLoadAsset('ui', 'view/later3.assetbundle', 1, false)", false),
            (character + "later5", "PreDownLoadCharacterList({ 'Later5' })", false),
            ("view%later4", "BeginDownLoadMultiPkgAssetList({ 'none', 'ui' }, { 'a', 'view/later4' })", true),
            (character + "later6", "BeginDownLoadCharacterList({ 'Later6' })", true),
        ];
        foreach (var (file, script, isCounted) in rows)
        {
            bool IsThere() => AssetUpdateManager.IsAssetDownloaded("ui", file + ".assetbundle", false, 0);
            Assert.False(IsThere(), script);
            Run("ResMgr." + script);
            Assert.Equal(isCounted ? ResMgr.GetAssetSize("ui", file + ".assetbundle") : 0, ResMgr.GetDownLoadSize());
            PlayUntil(IsThere);
        }
    }

    public override void Dispose()
    {
        _lua.Dispose();
        base.Dispose();
    }

    static void Hold(string pool, string path)
    {
        if (Pool(pool).ContainsObj(path)) return;
        Pool(pool).UpdateAbObjHash(path, path);
        Pool(pool).AddObject(path, new SceneObject(path));
        var user = new SceneObject("user") { Active = false };
        user.Transform.Position = ResMgr.hide_pos;
        Pool(pool).AddTrans(path, user);
    }
}
