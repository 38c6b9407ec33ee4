/*
 * Keys by which ResMgr's loaders pick a pool, either as an index into s_pool_dic or as the first
 * argument of LoadFrom. Loads that should share cached assets must use the same key, since every
 * pool has its own objects, users and capacity.
 */
namespace Client.Resources.Pools;

/// <summary>The names of the pools of ResMgr.</summary>
static class POOL_TYPE
{
    public const string View = "View";
    /// <summary>
    /// Dungeon bases are loaded through this pool, and InitFont white-lists the font template in it
    /// so that trims pass it over.
    /// </summary>
    public const string Prefab = "Prefab";
    public const string Effect = "Effect";
    public const string Controller = "Controller";
    /// <summary>
    /// Dragons and lords share this pool with ordinary characters, so they count against one
    /// capacity.
    /// </summary>
    public const string Charactor = "Charactor";
    public const string GuideCharacter = "GuideCharacter";
    public const string Scene = "Scene";
    public const string BattleScene = "BattleScene";
    /// <summary>
    /// LoadUGUIIcon takes its pictures from here, not from UGUITexture.
    /// </summary>
    public const string Texture = "Texture";
    public const string RawTexture = "RawTexture";
    public const string SLGCharactor = "SLGCharactor";
    public const string Music = "Music";
    public const string Materials = "Materials";
    /// <summary>
    /// The value differs from the constant's name.
    /// </summary>
    public const string Character_Sketch = "CharSketch";
    public const string WalkPeople = "WalkPeople";
    public const string UGUITexture = "UGUITexture";
    public const string Map = "Map";
    public const string MapData = "MapData";
    public const string CityBubble = "CityBubble";
    /// <summary>
    /// Whole atlases requested by tag; LoadAtlasSprite and LoadAtlasIndexAsset use Atlas instead.
    /// </summary>
    public const string SpriteAtlas = "SpriteAtlas";
    public const string Video = "Video";
    public const string CityBuilding = "CityBuilding";
    public const string Soldier = "Soldier";
    public const string Walker = "Walker";
    public const string Hero = "Hero";
    public const string Commander = "Commander";
    public const string BattleSkill = "BattleSkill";
    public const string CommonAsset = "CommonAsset";
    public const string MarchCommonAsset = "MarchCommonAsset";
    public const string Commander3D = "Commander3D";
    public const string RTSBattleEffect = "RTSBattleEffect";
    public const string RPGCharactor = "RPGCharactor";
    public const string Atlas = "Atlas";

    /// <summary>There is no pool of this name, so a load with it is refused.</summary>
    public const string CityCommander = "CityCommander";
}
