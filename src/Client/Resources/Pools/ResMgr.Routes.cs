using Client.Common;
using Client.Presentation;
using Client.Presentation.Quality;
using Client.UI.Facade;
using Engine;
using Engine.Objects;
using Engine.Particles;
using ObjectCallback = Client.Common.Callback<Engine.Objects.EngineObject?>;
using PlacedCallback = Client.Common.Callback<object?, Engine.Objects.Transform?>;
using PreloadCallback = Client.Common.Callback<object?>;

namespace Client.Resources.Pools;

// The ways in which the typed loads finish: they hand the object over, place a copy of it, or only fill the pool.
// "param" is any value of the caller's, which comes back to the callback.
sealed partial class ResMgr
{
    /// <summary>The core load with the pool's own package.</summary>
    static EngineObject? LoadFrom(string pool_key, string path, ObjectCallback? call_back = null, bool is_syn = true,
        string? asset_name = "") =>
        Load(pool_key, s_pool_dic.GetValueOrDefault(pool_key)?.m_pkg_name ?? "", path, call_back, is_syn, asset_name);

    // ---- child: a copy under a parent, now or when the template arrives

    /// <param name="adapt">Runs on the copy before the callback does.</param>
    static void LoadObj(ObjectPoolPro obj_pro, string path, PlacedCallback? call_back, object? param, SceneObject? parent, bool is_syn,
        string? asset_name, Action<Transform>? adapt = null) =>
        Load(obj_pro.m_pool_key, obj_pro.m_pkg_name, StringToLower(path), AddChildCallBack(obj_pro, path, parent, param, call_back, adapt),
            is_syn, LowerName(asset_name));

    /// <summary>Without a living parent nothing is placed, and the callback isn't called.</summary>
    static ObjectCallback AddChildCallBack(ObjectPoolPro pro, string path, SceneObject? parent, object? param, PlacedCallback? call_back,
        Action<Transform>? adapt = null) => obj =>
    {
        if (parent == null || AsTemplate(obj, path) is not { } template) return;
        var copy = AddChild(pro.m_pool_key, path, parent, template);
        copy.Name = template.Name;
        SplitTransLevel(copy.Transform);
        adapt?.Invoke(copy.Transform);
        if (Callbacks.CanCall(call_back)) call_back(param, copy.Transform);
    };

    /// <summary>Places a copy under the parent, and counts it as a user of the bundle.</summary>
    public static SceneObject AddChild(string pool_key, string path, SceneObject? parent, SceneObject obj)
    {
        var pool = s_pool_dic[pool_key];
        var copy = ZVUI.AddChild(parent, obj)!;
        pool.AddTrans(path, copy);
        return copy;
    }

    static SceneObject? AsTemplate(EngineObject? obj, string path)
    {
        if (obj == null) return null;
        if (obj is not SceneObject) Log.Error(Channel, $"'{path}' gave the {obj}, which is no template and can't be placed");
        return obj as SceneObject;
    }

    // ---- instance: a copy now, or nothing

    /// <summary>When the template isn't on the device yet, its load goes on, and a later call finds it in the pool.</summary>
    static SceneObject? GetObj(ObjectPoolPro obj_pro, string path, string? asset_name, PlacedCallback? call_back, object? param,
        Transform? parent, Action<Transform>? adapt = null)
    {
        if (AsTemplate(Load(obj_pro.m_pool_key, obj_pro.m_pkg_name, path, null, true, asset_name), path) is { } template)
            return InstantceCallBack(obj_pro, path, param, call_back, template, parent, adapt);
        Log.Error(Channel, "obj null" + path);
        return null;
    }

    static SceneObject InstantceCallBack(ObjectPoolPro pro, string path, object? param, PlacedCallback? call_back, SceneObject obj,
        Transform? parent, Action<Transform>? adapt)
    {
        var copy = obj.Copy(parent.OrNull());            // a destroyed parent counts as none
        pro.AddTrans(path, copy);
        copy.Name = obj.Name;
        copy.Transform.ResetLocal();
        adapt?.Invoke(copy.Transform);
        call_back?.Invoke(param, copy.Transform);
        return copy;
    }

    // ---- object: the asset itself, or a copy at the scene's root

    static void LoadAndHandOver(string pool_key, string path, ObjectCallback? call_back, string? asset_name, bool copies = false) =>
        LoadFrom(pool_key, StringToLower(path), obj =>
        {
            if (obj != null && Callbacks.CanCall(call_back)) call_back(copies ? Copy(obj) : obj);
        }, true, LowerName(asset_name));

    /// <summary>Assets other than templates and materials can't be changed, so they are shared instead.</summary>
    static EngineObject Copy(EngineObject obj) => obj switch
    {
        SceneObject template => template.Copy(),
        Engine.Drawing.Material material => material.Copy(),
        _ => obj,
    };

    // ---- preload: the object stays in the pool, where a later synchronous load finds it

    static void PreLoadObj(ObjectPoolPro obj_pro, string path, PreloadCallback? call_back, object? param, string? asset_name = "") =>
        Load(obj_pro.m_pool_key, obj_pro.m_pkg_name, StringToLower(path), PreLoadedCallBack(param, call_back), false, asset_name);

    static ObjectCallback PreLoadedCallBack(object? param, PreloadCallback? call_back) => obj =>
    {
        if (obj != null && Callbacks.CanCall(call_back)) call_back(param);
    };

    // ---- what weaker devices do without

    /// <summary>A child named "high" shows only on high devices.</summary>
    static void SplitTransLevel(Transform transform)
    {
        if (!DeviceManager.IsHighLevel() && transform.Find("high") is { } details) details.SceneObject.Active = false;
    }

    /// <summary>Removes all particles from a tree.</summary>
    static void SetLowProfile(SceneObject ins_obj)
    {
        ForAllBelow<ParticleEmitter>(ins_obj, static emitter => emitter.Destroy());
        ForAllBelow<ParticleIgnoreTimeScale>(ins_obj, static driver => driver.Enabled = false);
        ForAllBelow<ParticleSystemUnscaledTime>(ins_obj, static driver => driver.Enabled = false);
    }

    /// <summary>Runs the action on every component of this kind in the tree, also on inactive objects.</summary>
    static void ForAllBelow<T>(SceneObject root, Action<T> action) where T : class
    {
        foreach (var component in new Each<T>(root.Transform, Reach.All)) action(component);
    }
}
