using System.Numerics;
using Client.UI.Framework;
using Engine;
using UserList = Client.Resources.Pools.BetterList<Engine.Objects.SceneObject?>;

namespace Client.Resources.Pools;

// Releasing bundles, and the rules that say when a pool may. A "type" is a pool's name; an unknown one throws.
sealed partial class ResMgr
{
    /// <summary>Scripts park objects here instead of deactivating them; some pools then count them as not shown.</summary>
    public static Vector3 hide_pos = new(-20000);

    /// <summary>Offers a bundle for release. The pool refuses while it is white-listed, in use or loading.</summary>
    public static void UnLoad(string type, string path) => s_pool_dic[type].DeleteObj(StringToLower(path), showDebug: false);

    public static void UnLoadView(string path) => UnLoad(POOL_TYPE.View, path);

    public static void UnLoadObject(string path) => UnLoad(POOL_TYPE.Prefab, path);

    public static void UnLoadMapAsset(string path) => UnLoad(POOL_TYPE.Map, path);

    /// <summary>Unlike GetMaterial, it takes the whole bundle path.</summary>
    public static void UnLoadMaterial(string name) => UnLoad(POOL_TYPE.Materials, name);

    public static void UnLoadMusic(string name) => UnLoad(POOL_TYPE.Music, MusicPath(name));

    public static void UnLoadEffect(string effect_name) => UnLoad(POOL_TYPE.Effect, GetEffectPath(effect_name));

    public static void UnLoadDragon(string name, bool low_level = false) => UnLoad(POOL_TYPE.Charactor, DragonPath(name, low_level));

    public static void UnLoadLordNpc(string name, bool low_level = false) => UnLoad(POOL_TYPE.Charactor, LordPath(name, low_level));

    public static void UnLoadBattleScene(string name, bool low_level = false) =>
        UnLoad(POOL_TYPE.BattleScene, BattleScenePath(name, low_level));

    public static void UnLoadRPGBattleScene(string name, bool low_level = false) =>
        UnLoad(POOL_TYPE.BattleScene, RPGBattleScenePath(name, low_level));

    public static void UnloadSLGCharator(string name) => UnLoad(POOL_TYPE.SLGCharactor, SLGModelPath(name));

    public static void UnLoadIcon(string icon_name) => UnLoad(POOL_TYPE.Texture, IconPath(icon_name));

    /// <summary>Offers the icon for release within the next ten frames.</summary>
    public static void AsynUnloadIcon(string icon_name) => DynamicLoadHelp.AddUnloadIcon(icon_name);

    // ---- white lists: bundles that may not be released

    public static void SetWhiteList(string type, string path, bool add)
    {
        if (add) s_pool_dic[type].AddWhiteList(StringToLower(path));
        else s_pool_dic[type].RemoveWhiteList(StringToLower(path));
    }

    public static void SetPrefabWhiteList(string path, bool add) => SetWhiteList(POOL_TYPE.Prefab, path, add);

    public static void SetWalkPeopleWhiteList(string path, bool add) => SetWhiteList(POOL_TYPE.WalkPeople, path, add);

    public static void SetEffectWhiteList(string effect_name, bool add) => SetWhiteList(POOL_TYPE.Effect, GetEffectPath(effect_name), add);

    public static void SetCharacterWhiteList(string model_name, bool add) =>
        SetWhiteList(POOL_TYPE.Charactor, LordPath(model_name, low_level: false), add);

    // ---- whether a pool trims itself when objects are added, and to what size

    public static void SetObjCanRemove(string type, bool can_remove) => s_pool_dic[type].SetCanRemove(can_remove);

    public static void SetEffectCanRemove(bool can_remove) => SetObjCanRemove(POOL_TYPE.Effect, can_remove);

    public static void SetCharactorCanRemove(bool can_remove) => SetObjCanRemove(POOL_TYPE.Charactor, can_remove);

    public static void SetBattleSceneCanRemove(bool can_remove) => SetObjCanRemove(POOL_TYPE.BattleScene, can_remove);

    public static void SetSLGBattleCharactorCanRemove(bool can_remove) => SetObjCanRemove(POOL_TYPE.SLGCharactor, can_remove);

    /// <summary>An unknown pool is ignored.</summary>
    public static void SetPoolCanRemove(string pool_key, bool can_remove) =>
        s_pool_dic.GetValueOrDefault(pool_key)?.SetCanRemove(can_remove);

    /// <summary>An unknown pool is ignored, and so is a size below 1.</summary>
    public static void SetPoolMaxMinSize(string pool_key, int max_size, int min_size)
    {
        if (!s_pool_dic.TryGetValue(pool_key, out var pool)) return;
        if (max_size > 0) pool.m_max_size = max_size;
        if (min_size > 0) pool.m_min_size = min_size;
    }

    // ---- whole pools

    /// <summary>Offers all bundles of the pool for release.</summary>
    public static void ClearObjList(string type) => s_pool_dic[type].ClearObj();

    public static void ClearCharactorObjList() => ClearObjList(POOL_TYPE.Charactor);

    public static void ClearEffectObjList() => ClearObjList(POOL_TYPE.Effect);

    public static void ClearBattleSceneObjList() => ClearObjList(POOL_TYPE.BattleScene);

    /// <summary>Trims a pool to its minimum size, or every pool for null. An unknown pool is ignored.</summary>
    public static void ClearAllUnusedObj(string? pool_key = null)
    {
        if (pool_key != null) s_pool_dic.GetValueOrDefault(pool_key)?.ClearAllUnusedObj();
        else foreach (var pool in Pools) pool.ClearAllUnusedObj();
    }

    /// <summary>Makes the next loads open the new files of bundles that stayed open through a reload and were updated since.</summary>
    internal static void ReleaseOutdatedBundles()
    {
        foreach (var pool in Pools) pool.ReleaseOutdated();
    }

    /// <summary>The function is called with each object path that leaves the pool.</summary>
    public static void AddDeleteCallback(string type, ObjectPoolPro.OnObjectDeleteDelegate func) =>
        s_pool_dic[type].OnObjectDeleted += func;

    public static void RemoveDeleteCallback(string type, ObjectPoolPro.OnObjectDeleteDelegate func) =>
        s_pool_dic[type].OnObjectDeleted -= func;

    /// <summary>Writes a report of all pools into a new file in the data folder. A second call within the same second throws.</summary>
    public static void PrintAllPoolData()
    {
        using var file = new FileStream(FormattableString.Invariant($"{Folders.Data}/ObjectPoolInfo_{DateTime.Now:yyyyMMddHHmmss}.txt"),
            FileMode.CreateNew, FileAccess.ReadWrite);
        foreach (var pool in Pools) pool.PrintPoolData(file);
    }

    // ---- the pools' rules

    public static bool CheckIconCanRemove(string icon_name, UserList tran_list) => ObjectPoolPro.DefaultCheckRemove(icon_name, tran_list);

    /// <summary>The users of an icon are images that outlive it, so they are left alone.</summary>
    public static void RemoveIcon(string icon_name, UserList tran_list) { }

    /// <summary>True when every active user is parked at hide_pos.</summary>
    public static bool CheckPoolTransCanRemove(string path, UserList tran_list) => AreParked(tran_list, inactiveToo: false);

    /// <summary>True when every living user, active or not, is parked at hide_pos.</summary>
    public static bool CheckMapPoolTransCanRemove(string path, UserList tran_list) => AreParked(tran_list, inactiveToo: true);

    /// <summary>The UI's own atlases are never released; any other one may go, whoever uses it.</summary>
    public static bool CheckSpriteCanRemove(string path, UserList tran_list)
    {
        var name = Path.GetFileName(path.AsSpan());
        foreach (var key in ZVUISettings.AtlasNameAndDir.Keys)
            if (name.Equals(key, StringComparison.OrdinalIgnoreCase)) return false;         // paths arrive in lower case
        return true;
    }

    static bool AreParked(UserList users, bool inactiveToo)
    {
        for (var i = 0; i < users.size; i++)
        {
            var user = users[i];
            if (user != null && (inactiveToo || user.ActiveInHierarchy) && !Maths.Same(user.Transform.Position, hide_pos)) return false;
        }
        return true;
    }
}
