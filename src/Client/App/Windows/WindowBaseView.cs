using System.Collections;
using System.Numerics;
using Client.Common;
using Client.Diagnostics;
using Client.Resources.Older;
using Client.UI.Framework.Older;
using Client.UI.Kit;
using Client.UI.Kit.Bars;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.App.Windows;

/// <summary>Base of the compiled windows' views.</summary>
class WindowBaseView : BaseView
{
    public const string TEXTURE_PATH = "test_texture/";
    const int ManyObjects = 500;

    protected string m_item_path = "prefab/ui/ui_use_item/";
    protected int m_total_node;
    protected int m_window_depth;
    protected SceneObject? m_camera_obj;
    protected List<Transform> m_gem_tran_list = [];

    /// <summary>Finds the window's objects by name.</summary>
    protected TransContainer m_ui_container => field ??= new TransContainer(Transform);

    public int window_depth
    {
        get => m_window_depth;
        set => m_window_depth = value;
    }

    /// <summary>How many objects the window had when it was last hidden.</summary>
    public int TotalNodeCount() => m_total_node;

    public override void view_init(Hashtable param) { }

    public override void view_uninit(Hashtable param) { }

    public override void view_open(Hashtable param) { }

    public override IEnumerator view_close(Hashtable param)
    {
        yield break;
    }

    public virtual IEnumerator view_set_adv_info(Hashtable param)
    {
        yield break;
    }

    public void view_refresh_adv_window(Hashtable param)
    {
        if (Util.GetTrans(m_trans, "adv_info_content_root") is not { SceneObject.Active: true }) return;
        var plugin = (string?)param["cur_plugin"] ?? "";
        Debuger.Log(plugin);
        MsgManager.Broadcast(MsgHelper.Action(plugin, "action_open"), new Hashtable { ["refresh_adv"] = false });
    }

    public static Texture? LoadTexture(string name) => BuiltIn.Load<Texture>(TEXTURE_PATH + name);

    protected override void OnEnable()
    {
        if (m_trans == null)
        {
            m_trans = Transform;
            m_gem_tran_list = Util.GetAllTrans(m_trans, "gem_btn");
        }
        SetBackground();
        SetFrameFrontBg();
        m_trans.LocalPosition = Vector3.Zero;
        CancelCalls(nameof(SetGems));
        CallLater(nameof(SetGems), 0.01f, 1);
    }

    public void SetBackground()
    {
        foreach (var root in Util.GetAllTransContains(Transform, "window_bg_root") ?? [])
        {
            if (root.Find("bg") is not { } background) continue;
            background.Get<KitSprite>()?.RectTransform.Pivot = new Vector2(0.5f);
            IconCtrl.LoadIcon(background, IconCtrl.WindowBackground, false);
        }
    }

    public void SetFrameFrontBg()
    {
        foreach (var frame in Util.GetAllTransContains(Transform, "frame_front_bg_root") ?? [])
            if (frame.Get<KitTexture>() != null) IconCtrl.LoadIcon(frame, IconCtrl.FrameBackground, false);
    }

    /// <summary>Loads the window's textures again as icons, so that the icon pool knows who shows them.</summary>
    public void SetTexture()
    {
        foreach (var widget in All<KitTexture>(Transform))
            if (widget.Texture is { Name: not ("" or IconCtrl.WindowBackground) } texture)
                IconCtrl.LoadIcon(widget.Transform, texture.Name, false);
    }

    /// <summary>Replaces each sprite of an atlas by a built-in texture of the sprite's name. Sliders then need AddSlide.</summary>
    public void TransformSPToTex()
    {
        foreach (var old in All<KitSprite>(Transform))
        {
            if (old.Atlas == null || old.Sprite is not { } sprite) continue;
            var name = old.SpriteName;
            var type = old.Kind == ImageKind.Sliced ? KitDrawType.Sliced : KitDrawType.Simple;
            var widget = old.ReplaceWithTexture();
            widget.Texture = LoadTexture(name);
            widget.Border = sprite.Border;
            widget.DrawType = type;
        }
    }

    /// <summary>Gives each slider the texture widgets below it that have one of the usual names.</summary>
    public void AddSlide()
    {
        foreach (var slider in All<KitSlider>(Transform))
            foreach (var widget in All<KitTexture>(slider.Transform))
            {
                // Older templates spell it "backround".
                if (widget.Name is "bg_sp" or "Background" or "backround" or "hero_energy_bg") slider.Background = widget;
                if (widget.Name is "fg_sp" or "Foreground" or "foreground" or "hero_energy_fg")
                {
                    slider.Foreground = widget;
                    widget.FillAmount = slider.Value;
                }
            }
    }

    static List<T> All<T>(Transform root) where T : class
    {
        var found = new List<T>();
        Util.GetAllWidget(root, found);
        return found;
    }

    /// <summary>Called once a second while the window is open.</summary>
    public void SetGems()
    {
        if (!SceneObject.ActiveInHierarchy) CancelCalls(nameof(SetGems));
    }

    // These two do nothing. They exist because scripts still call them.

    public void SetCamera() { }

    public void SetAdvItemValue() { }

    protected override void OnDisable()
    {
        m_camera_obj = null;
        m_total_node = Util.GetChildCount(m_trans);
        if (!Const.IS_RELEASE && m_total_node > ManyObjects) LogUtil.OperateLog($"PREFAB_NODE_STAT:{Name}, node:{m_total_node}");
    }
}
