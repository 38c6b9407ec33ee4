using Engine.Objects;
using Xunit;
using static Client.Resources.Pools.ResMgr;

namespace Client.Tests.Bundles;

public sealed class TypedLoadTests : BundleTest
{
    const bool Now = true, Queued = false;

    /// <param name="File">The source file in the bundle; by default a template that is named like the bundle.</param>
    sealed record Row(Action<SceneObject> Call, string Pool, string Bundle, bool IsSync, string? File = null);

    static string T(string name) => name + ".template.json";

    static Row[] Rows() =>
    [
        new(_ => LoadObject("P/A1", null, "X1"), "Prefab", "p/a1", Now, T("x1")),
        new(_ => LoadObjectInstantiate("P/A2", null, "X2"), "Prefab", "p/a2", Now, T("x2")),
        new(_ => LoadCommonAssetObject("P/A3", null, "X3"), "CommonAsset", "p/a3", Now, T("x3")),
        new(_ => LoadCommonAssetObjectInstantiate("P/A4", null, "X4"), "CommonAsset", "p/a4", Now, T("x4")),
        new(_ => LoadMapData("P/A5", null, "X5"), "MapData", "p/a5", Now, "x5.bytes"),
        new(_ => LoadObjectAsyn("P/A6", null), "Prefab", "p/a6", Queued),
        new(_ => GetPrefab("P/A7", null, "X7"), "Prefab", "p/a7", Now, T("X7")),
        new(_ => LoadWalkPeople("P/A8", null), "WalkPeople", "p/a8", Now),
        new(_ => GetAtlas("emoji"), "Atlas", "atlas/emoji", Now, "emoji.svg"),
        new(_ => GetMusic("Tune"), "Music", "music/tune", Now),
        new(_ => GetMaterial("Wood"), "Materials", "materials/wood", Now),
        new(_ => GetMaterial("stones", "Flint"), "Materials", "materials/stones", Now, T("Flint")),
        new(_ => GetController("Walk", null, "Slow"), "Controller", "3dui/high/controller/walk", Now, T("Slow")),
        new(_ => LoadVideo("P/Films", null, "Intro"), "Video", "p/films", Now, "Intro.mp4"),
        new(_ => LoadTexture("P/A9", null, false, "X9"), "RawTexture", "p/a9", Queued, "X9.svg"),
        new(_ => LoadViewItem("Mail", "Row"), "View", "ui/view/mail", Now, T("Row")),
        new(p => LoadPrefab("P/B1", null, null, p, "Y1"), "Prefab", "p/b1", Now, T("y1")),
        new(p => LoadGuideCharacter("P/B2", null, null, p, "Y2"), "GuideCharacter", "p/b2", Now, T("y2")),
        new(p => LoadPrefabAsyn("P/B3", null, null, p), "Prefab", "p/b3", Queued),
        new(p => LoadWalkSoldier("P/B4", null, null, p), "WalkPeople", "p/b4", Now),
        new(p => LoadAsset("Effect", "P/B5", null, null, p, "Y5"), "Effect", "p/b5", Now, T("y5")),
        new(p => LoadMapAsset("P/B6", null, null, p, "Y6"), "Map", "p/b6", Now, T("y6")),
        new(p => LoadDungeonBasePrefab("P/B7", null, null, p), "Prefab", "p/b7", Now),
        new(p => LoadModel("Knight", null, null, p), "Charactor", "ui/high/character/knight", Now),
        new(p => LoadRPGModel("Knight", null, null, p), "RPGCharactor", "3dui/high/character/knight", Now),
        new(p => LoadSLGBattleModel("Rider", null, null, p), "SLGCharactor", "3dui/high/slg_character/rider", Now),
        new(p => LoadDragon("dragon_red_01", null, null, p, true), "Charactor", "ui/low/character/dragon_red", Now, T("dragon_red_01")),
        new(p => LoadDragonAsyn("Dragon_blue_01", null, null, p), "Charactor", "ui/high/character/dragon_blue", Queued,
            T("dragon_blue_01")),
        new(p => LoadLordNpc("Earl", null, null, p, true), "Charactor", "ui/low/character/earl", Now),
        new(p => LoadLordNpcAsyn("Duke", null, null, p, true), "Charactor", "ui/low/character/duke", Queued),
        new(p => LoadEffect("Fx_fire", null, null, p, "Flame"), "Effect", "3dui/high/effects/fx_fire", Now, T("flame")),
        new(p => LoadEffectAsyn("Fx_ice", null, null, p), "Effect", "3dui/high/effects/fx_ice", Queued),
        new(_ => GetDragon("dragon_gold_02"), "Charactor", "ui/high/character/dragon_gold", Now, T("dragon_gold_02")),
        new(p => GetEffect("fx_Smoke", null, null, p.Transform), "Effect", "3dui/high/effects/fx_smoke", Now, T("smoke")),
        new(_ => GetBattleScene("Ford", null, null, true), "BattleScene", "3dui/low/scene/ford", Now),
        new(_ => GetRPGBattleScene("Cave_1"), "BattleScene", "3dui/high/scene/cave", Now, T("Cave_1")),
        new(_ => LoadScene("P/B8", null), "Scene", "p/b8", Now),
        new(p => LoadView("P/B9", null, null, p), "View", "p/b9", Now),
        new(_ => PreLoadAsset("Hero", "P/C1", null), "Hero", "p/c1", Queued),
        new(_ => PreLoadMapAsset("P/C2", null), "Map", "p/c2", Queued),
        new(_ => PreLoadViewAsyn("P/C3", null), "View", "p/c3", Queued),
        new(_ => PreLoadBattleSceneAsync("Hill", null), "BattleScene", "3dui/high/scene/hill", Queued),
        new(_ => PreLoadRPGBattleSceneAsync("Mine_2", null, null, true), "BattleScene", "3dui/low/scene/mine", Queued, T("Mine_2")),
        new(_ => PreLoadEffectAsync("fx_Rain", null), "Effect", "3dui/high/effects/fx_rain", Queued, T("rain")),
        new(_ => PreLoadTextureAsync("icon_a", null), "Texture", "icon_a", Queued, "icon_a.svg"),
        new(_ => PreLoadSLGBattleModelAsyn("Archer", null), "SLGCharactor", "3dui/high/slg_character/archer", Queued),
        new(_ => PreLoadLordNpcAsyn("Baron", null), "Charactor", "ui/high/character/baron", Queued),
        new(_ => PreLoadDragonAsyn("dragon_grey_01", null, null, true), "Charactor", "ui/low/character/dragon_grey_01", Queued),
        new(p => LoadUGUIIcon("icon_b", p, null, true), "Texture", "icon_b", Now, "icon_b.svg"),
        new(p => LoadCityBubbleIcon("p/bubbles", "Wood", p, null, false), "CityBubble", "p/bubbles", Queued, "Wood.svg"),
        new(_ => SafeLoadMusic("March", null), "Music", "music/march", Queued),
        new(p => SafeLoadAsset("Walker", "P/D1", null, null, p, null, "Z1", true), "Walker", "p/d1", Now, T("z1")),
        new(p => SafeLoadMapAsset("P/D2", null, null, p, null, "Z2"), "Map", "p/d2", Queued, T("z2")),
        new(p => SafeLoadPrefab("P/D3", null, null, p), "Prefab", "p/d3", Queued),
        new(p => SafeLoadLordNpc("Queen", null, null, p, true), "SLGCharactor", "3dui/low/character/queen", Now),
        new(_ => LoadSpriteAtlas("P/Trees", null), "SpriteAtlas", "p/trees", Now, "trees.atlas/oak.svg"),
        new(_ => LoadAtlasSprite("atlas/faces", null, false), "Atlas", "atlas/faces", Queued, "faces.svg"),
    ];

    [Fact]
    public void Each_call_finds_its_pool_bundle_and_asset()
    {
        Init();
        foreach (var row in Rows()) WriteBundle(Pool(row.Pool).m_pkg_name, row.Bundle, row.File);
        Start();
        var parent = new SceneObject("parent");
        Assert.All(Rows(), row =>
        {
            var pool = Pool(row.Pool);
            var asset = (row.File ?? Path.GetFileName(row.Bundle)).Split('.')[0];
            bool IsThere() => pool.HasAssetBundle(row.Bundle) && pool.GetObjectHash().Keys.Any(path => Path.GetFileName(path) == asset);
            row.Call(parent);
            Assert.Equal(row.IsSync, IsThere());
            Frames(5);
            Assert.True(IsThere());
        });
    }
}
