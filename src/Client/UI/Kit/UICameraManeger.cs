using Client.Common;
using Client.Diagnostics;
using Client.Resources.Older;
using Client.UI.Framework.Older;
using Engine.Drawing;
using Engine.Objects;

namespace Client.UI.Kit;

/// <summary>
/// Gives each older window a layer and a camera of its own, above those before it. A scroll panel gets one of the 13 depths above its
/// window's, and is moved to the right, out of the other cameras' view.
/// </summary>
sealed class UICameraManeger
{
    public const int CAMERA_BEGIN_LAYER = 13, CAMERA_END_LAYER = 31, UI_TEMP_LAYER = 12;
    public const int UI_CAMERA_DEPTH = 10, CAMERA_BEGIN_DEPTH = 20, WINDOW_DEPTH = 14;
    const float X_OFFSET = 1500;
    const int ManyLayers = 15;
    const string m_camera_prefab_name = "prefab/ui/UICamera", NoSpecialCamera = "No such speical scroll camera";

    static UICameraManeger? s_instance;

    readonly Dictionary<Transform, CameraQueueObj> m_used_camera_dic = [];
    readonly Dictionary<Transform, ScrollInfo> m_scroll_camera_dic = [];

    /// <summary>Every layer that was ever given, and whether it is in use.</summary>
    readonly Dictionary<int, bool> m_layer_status_dic = [];

    ObjInstantian m_ui_camera_pool = new();
    Camera? m_first_uicamera;

    public static UICameraManeger GetInstance() => s_instance ??= new();

    public void Init(Transform root)
    {
        m_used_camera_dic.Clear();
        m_scroll_camera_dic.Clear();
        m_layer_status_dic.Clear();
        m_ui_camera_pool = new();
        m_ui_camera_pool.Init(root, BuiltIn.Load<SceneObject>(m_camera_prefab_name)!, 0, 0, 1);
        var first = m_ui_camera_pool.AddItem();
        first.Name = "UICamera_Real";
        if (first.Get<InputCamera>() is not { } input) return;

        // The base camera draws nothing and takes no input.
        var camera = first.Require<Camera>();
        m_first_uicamera = camera;
        camera.Depth = UI_CAMERA_DEPTH;
        camera.Size = 1;
        camera.CullingMask = 0;
        camera.EventMask = 0;
        input.EventReceiverMask = 0;
    }

    public Camera? GetUICamera() => m_first_uicamera;

    public Camera? GetUICameraByWindow(string name)
    {
        var used = m_used_camera_dic.Values.FirstOrDefault(record => record.m_use_tran != null && record.m_use_tran.Name == name);
        return used?.m_camera!.Get<Camera>();
    }

    public Camera? GetUICameraByTrans(Transform? trans) => GetWindowsTrans(trans) is { } window ? GetUICameraByWindow(window.Name) : null;

    public static Transform? GetWindowsTrans(Transform? trans)
    {
        while (trans != null && !trans.Name.Contains(WindowManager.WINDOW_END, StringComparison.Ordinal)) trans = trans.Parent;
        return trans.OrNull();
    }

    /// <summary>A depth of 0 puts a window above the others. A window that asks again gets what it has.</summary>
    public CameraQueueObj GetCamera(Transform trans, bool is_window, int depth)
    {
        if (!is_window) return GetScrollCamera(trans);
        if (m_used_camera_dic.TryGetValue(trans, out var record)) return record;
        record = new()
        {
            m_uiwindow = trans, m_use_tran = trans, m_is_static_depth = depth != 0,
            m_camera_depth = depth != 0 ? depth : ReAllocationLayerDepth(),
        };
        m_used_camera_dic[trans] = record;
        record.m_layer = GetLayer();
        record.m_camera = m_ui_camera_pool.AddItem();
        record.m_camera.Name = "UICamera_" + record.m_layer;
        var camera = record.m_camera.Require<Camera>();
        camera.Enabled = true;
        camera.Size = 1;
        SetCamera(camera.SceneObject, record);
        return record;
    }

    /// <summary>Puts a window and a camera on the record's layer.</summary>
    public static void SetUILayerDepth(Transform root, SceneObject camera, CameraQueueObj record)
    {
        Util.SetLayer(root.SceneObject, record.m_layer);
        SetCamera(camera, record);
    }

    static void SetCamera(SceneObject camera, CameraQueueObj record)
    {
        UiUtil.SetUICameraLayer(camera, record.m_layer);
        camera.Get<Camera>()?.Depth = record.m_camera_depth;
    }

    int ReAllocationLayerDepth()
    {
        var highest = m_used_camera_dic.Values.Where(record => !record.m_is_static_depth).Max(record => (int?)record.m_camera_depth);
        return highest is null ? CAMERA_BEGIN_DEPTH : highest.Value + WINDOW_DEPTH;
    }

    int GetLayer()
    {
        var count = m_layer_status_dic.Count;
        var layer = m_layer_status_dic.Where(entry => !entry.Value).Max(entry => (int?)entry.Key) ?? CAMERA_BEGIN_LAYER + count;
        if (layer > CAMERA_END_LAYER)
        {
            Debuger.LogError("no free layer.");
            return UI_TEMP_LAYER;
        }
        if (count >= ManyLayers && !m_layer_status_dic.ContainsKey(layer))
            LogUtil.OperateLog($"[Layer Alloc] {count} "
                + string.Concat(m_used_camera_dic.Keys.Where(window => window != null).Select(window => window.Name + ",")));
        m_layer_status_dic[layer] = true;
        return layer;
    }

    void ReuseLayer(int layer)
    {
        if (m_layer_status_dic.ContainsKey(layer)) m_layer_status_dic[layer] = false;
    }

    public bool ReturnCamera(CameraQueueObj? record, bool consider_active) => record?.m_uiwindow != null
        && ReturnWindowCamera(record.m_uiwindow, consider_active);

    public bool ReturnWindowCamera(CameraQueueObj? record, bool consider_active) => ReturnCamera(record, consider_active);

    /// <summary>With consider_active, the window's scroll panels that are still active keep their places.</summary>
    public bool ReturnWindowCamera(Transform window, bool consider_active)
    {
        if (m_used_camera_dic.Count == 0) return true;
        if (!m_used_camera_dic.TryGetValue(window, out var record) || record.m_camera == null) return false;
        record.m_camera.Require<Camera>().Enabled = false;
        UiUtil.SetUICameraLayer(record.m_camera.SceneObject, UI_TEMP_LAYER);
        m_ui_camera_pool.ReturnItem(record.m_camera, true);
        ReturnWindowScrollCamera(window, consider_active);
        m_used_camera_dic.Remove(window);
        ReuseLayer(record.m_layer);
        return true;
    }

    // ---- scroll panels

    CameraQueueObj GetScrollCamera(Transform panel)
    {
        if (GetWindowsTrans(panel) is not { } window) return Fail("ERROR: find window not exist!");
        if (!m_used_camera_dic.TryGetValue(window, out var record)) return Fail("ERROR: not window camera queue!");
        if (!m_scroll_camera_dic.TryGetValue(panel, out var info))
        {
            var slot = Array.IndexOf(record.m_depth_use_list, false);
            if (slot < 0) return Fail("ERROR: Scroll view camera use over!");
            record.m_depth_use_list[slot] = true;
            info = new ScrollInfo(panel, record.m_camera_depth + slot, record.m_layer, panel.LocalPosition.X);
            ReCalScrollCameraPos(info);
            m_scroll_camera_dic[panel] = info;
        }
        return new() { m_use_tran = panel, m_camera_depth = info.m_depth, m_layer = info.m_layer };

        static CameraQueueObj Fail(string error)
        {
            Debuger.LogError(error);
            return new();
        }
    }

    void ReCalScrollCameraPos(ScrollInfo info) =>
        ResetPos(info,
            m_scroll_camera_dic.Keys.Where(other => other != null).Select(other => other.LocalPosition.X).Append(0).Max() + X_OFFSET);

    static void ResetPos(ScrollInfo info, float shift = 0) =>
        info.m_trans.LocalPosition = info.m_trans.LocalPosition with { X = info.m_parent_x_offset + shift };

    public void ReturnWindowScrollCamera(Transform window, bool consider_active)
    {
        if (!m_used_camera_dic.TryGetValue(window, out var record))
        {
            Debuger.LogError("ERROR: window has not exist! + " + window.Name);
            return;
        }
        foreach (var (panel, info) in m_scroll_camera_dic.ToArray())
        {
            var slot = info.m_depth - record.m_camera_depth;
            if (panel == null || slot is <= 0 or >= WINDOW_DEPTH || (consider_active && panel.SceneObject.Active)) continue;
            m_scroll_camera_dic.Remove(panel);
            ResetPos(info);
            record.m_depth_use_list[slot] = false;
        }
    }

    /// <summary>Gives a camera of the window a scroll slot, and moves these panels along with it.</summary>
    public CameraQueueObj HandleSpeicialCamera(Transform camera, params List<ScrollInfo> panels)
    {
        var result = GetScrollCamera(camera);
        if (!IsGranted(result)) return result;
        SetCamera(camera.SceneObject, result);
        foreach (var panel in panels)
        {
            ResetPos(panel, camera.LocalPosition.X);
            Util.SetLayer(panel.m_trans.SceneObject, result.m_layer);
        }
        return result;
    }

    public static void ReturnSpecialCamera(CameraQueueObj record, params List<ScrollInfo> panels)
    {
        if (IsGranted(record)) panels.ForEach(panel => ResetPos(panel));
    }

    static bool IsGranted(CameraQueueObj record)
    {
        if (record.m_use_tran == null) Debuger.LogError(NoSpecialCamera);
        return record.m_use_tran != null;
    }
}
