/*
 * Turns the names of characters, dragons, lords and battle scenes into bundle paths and hands
 * them, with a pool from s_pool_dic, to the shared LoadObj, GetObj and PreLoadObj. The variants
 * differ in pool, path helper, asset name and whether LoadObj gets true or, for the "Asyn" ones,
 * false. A preload helps a later call only if both arrive at the same pool and path, so name and
 * low_level must match. Scenes also get a step that quietens them on low-profile devices.
 */
using Client.Presentation;
using Engine.Animating;
using Engine.Objects;
using PlacedCallback = Client.Common.Callback<object?, Engine.Objects.Transform?>;
using PreloadCallback = Client.Common.Callback<object?>;

namespace Client.Resources.Pools;

// Characters and scenes. "Load" places a copy under a parent, now or when the template arrives. "Get" makes a copy now, or
// returns null. "low_level" takes the model from the folder "low" instead of "high".
sealed partial class ResMgr
{
    // ---- characters

    public static void LoadModel(string name, PlacedCallback? call_back, object? param, SceneObject? parent) =>
        LoadObj(s_pool_dic[POOL_TYPE.Charactor], CharacterPath(POOL_TYPE.Charactor, name), call_back, param, parent, true, name);

    /// <summary>
    /// The pool key is used twice, to pick the pool and to build the path; change both together.
    /// </summary>
    public static void LoadRPGModel(string name, PlacedCallback? call_back, object? param, SceneObject? parent) =>
        LoadObj(s_pool_dic[POOL_TYPE.RPGCharactor], CharacterPath(POOL_TYPE.RPGCharactor, name), call_back, param, parent, true, name);

    public static void LoadSLGBattleModel(string name, PlacedCallback? call_back, object? param, SceneObject? parent) =>
        LoadObj(s_pool_dic[POOL_TYPE.SLGCharactor], SLGModelPath(name), call_back, param, parent, true, "");

    /// <summary>
    /// The caller gives the bundle path itself here, while name selects the asset.
    /// </summary>
    public static void LoadGuideCharacter(string path, PlacedCallback? call_back, object? param, SceneObject? parent, string? name = "") =>
        LoadObj(s_pool_dic[POOL_TYPE.GuideCharacter], path, call_back, param, parent, true, name);

    public static void LoadWalkSoldier(string path, PlacedCallback? call_back, object? param, SceneObject? parent) =>
        LoadObj(s_pool_dic[POOL_TYPE.WalkPeople], path, call_back, param, parent, true, "");

    /// <summary>
    /// The bundle path comes from DragonPath, but the asset is asked for by the whole name.
    /// </summary>
    public static void LoadDragon(string name, PlacedCallback? call_back, object? param, SceneObject? parent, bool low_level = false) =>
        LoadObj(s_pool_dic[POOL_TYPE.Charactor], DragonPath(name, low_level), call_back, param, parent, true, name);

    /// <summary>
    /// Has no low_level, so it takes the "high" model on weak devices too.
    /// </summary>
    public static void LoadDragonAsyn(string name, PlacedCallback? call_back, object? param, SceneObject? parent) =>
        LoadObj(s_pool_dic[POOL_TYPE.Charactor], DragonPath(name, low_level: false), call_back, param, parent, false, name);

    /// <summary>
    /// Lower-cases the asset name, because pools compare paths exactly. No parent is passed, so
    /// placing the copy is up to the caller.
    /// </summary>
    public static SceneObject? GetDragon(string name, PlacedCallback? call_back = null, object? param = null, bool low_level = false) =>
        GetObj(s_pool_dic[POOL_TYPE.Charactor], DragonPath(name, low_level), StringToLower(name), call_back, param, null);

    public static void LoadLordNpc(string name, PlacedCallback? call_back, object? param, SceneObject? parent, bool low_level = false) =>
        LoadObj(s_pool_dic[POOL_TYPE.Charactor], LordPath(name, low_level), call_back, param, parent, true, name);

    public static void LoadLordNpcAsyn(string name, PlacedCallback? call_back, object? param, SceneObject? parent,
        bool low_level = false) =>
        LoadObj(s_pool_dic[POOL_TYPE.Charactor], LordPath(name, low_level), call_back, param, parent, false, name);

    /// <summary>
    /// Uses the pool and path of LoadSLGBattleModel, so the same name finds what was preloaded. The
    /// callback receives param but no copy.
    /// </summary>
    public static void PreLoadSLGBattleModelAsyn(string name, PreloadCallback? call_back, object? param = null) =>
        PreLoadObj(s_pool_dic[POOL_TYPE.SLGCharactor], SLGModelPath(name), call_back, param);

    /// <summary>
    /// With low_level true this fetches the "low" bundle, which does nothing for a later load that
    /// asks for "high".
    /// </summary>
    public static void PreLoadLordNpcAsyn(string name, PreloadCallback? call_back, object? param = null, bool low_level = false) =>
        PreLoadObj(s_pool_dic[POOL_TYPE.Charactor], LordPath(name, low_level), call_back, param, StringToLower(name));

    /// <summary>Unlike LoadDragon, it names the bundle by the whole name.</summary>
    public static void PreLoadDragonAsyn(string name, PreloadCallback? call_back, object? param = null, bool low_level = false) =>
        PreLoadLordNpcAsyn(name, call_back, param, low_level);

    // ---- scenes

    public static void LoadDungeonBasePrefab(string path, PlacedCallback? call_back, object? param, SceneObject? parent) =>
        LoadObj(s_pool_dic[POOL_TYPE.Prefab], path, call_back, param, parent, true, "", OnLowDevice(StopAllMotion));

    /// <summary>
    /// low_level and the device check are independent: the first picks the folder, the second
    /// decides whether motion stops. A "low" scene on a strong device still moves.
    /// </summary>
    public static SceneObject? GetBattleScene(string name, PlacedCallback? call_back = null, object? param = null,
        bool low_level = false) =>
        GetObj(s_pool_dic[POOL_TYPE.BattleScene], BattleScenePath(name, low_level), "", call_back, param, null, OnLowDevice(StopAllMotion));

    /// <summary>
    /// Shares the pool of the ordinary battle scenes but has its own path helper, and asks for the
    /// asset by name.
    /// </summary>
    public static SceneObject? GetRPGBattleScene(string name, PlacedCallback? call_back = null, object? param = null,
        bool low_level = false) =>
        GetObj(s_pool_dic[POOL_TYPE.BattleScene], RPGBattleScenePath(name, low_level), name, call_back, param, null,
            OnLowDevice(StopAllMotion));

    /// <summary>The callback runs at once, with null if the scene isn't on the device yet.</summary>
    public static void LoadScene(string path, PlacedCallback? call_back, object? param = null)
    {
        // GetObj has the callback for the case that it makes a copy; this branch covers null, so
        // that the caller hears of a missing scene too.
        if (GetObj(s_pool_dic[POOL_TYPE.Scene], StringToLower(path), "", call_back, param, null, OnLowDevice(StopShaderClock)) is null)
            call_back?.Invoke(param, null);
    }

    /// <summary>
    /// GetBattleScene returns null while the scene isn't on the device, so preload it first with
    /// the same name and low_level.
    /// </summary>
    public static void PreLoadBattleSceneAsync(string name, PreloadCallback? call_back, object? param = null, bool low_level = false) =>
        PreLoadObj(s_pool_dic[POOL_TYPE.BattleScene], BattleScenePath(name, low_level), call_back, param);

    /// <summary>
    /// Passes name unchanged as the asset name, as GetRPGBattleScene does; altering the case in one
    /// of them would part their object paths.
    /// </summary>
    public static void PreLoadRPGBattleSceneAsync(string name, PreloadCallback? call_back, object? param = null, bool low_level = false) =>
        PreLoadObj(s_pool_dic[POOL_TYPE.BattleScene], RPGBattleScenePath(name, low_level), call_back, param, name);

    /// <summary>
    /// The device is checked when the load is requested, not when the copy is made. Null means that
    /// the copy is left as it is.
    /// </summary>
    static Action<Transform>? OnLowDevice(Action<Transform> adapt) => IsLowProfileDevice() ? adapt : null;

    static void StopAllMotion(Transform scene)
    {
        SetLowProfile(scene.SceneObject);
        // Inactive animators are reached too, so a part of the scene that is shown later stays
        // still as well.
        ForAllBelow<Animator>(scene.SceneObject, static animator => animator.Enabled = false);
    }

    /// <summary>
    /// Disables the one component that GetBelow finds and leaves animators running, unlike
    /// StopAllMotion. A scene without the component is left unchanged.
    /// </summary>
    static void StopShaderClock(Transform scene) => scene.SceneObject.GetBelow<ShaderSetGlobalVector>()?.Enabled = false;
}
