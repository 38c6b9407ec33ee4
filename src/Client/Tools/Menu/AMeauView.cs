using System.Collections;
using System.Globalization;
using System.Numerics;
using Client.App;
using Client.App.Windows;
using Client.Common;
using Client.Common.Files;
using Client.Data;
using Client.Diagnostics;
using Client.Diagnostics.Overlays;
using Client.Presentation.Quality;
using Client.Script;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Kit.Tweeners;
using Engine.Devices;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;
using Engine.UI.Pointers;

using static Client.App.BACKSTAGE_SELECT_TYPE;

namespace Client.Tools.Menu;

/// <summary>Fills the start menu's controls from the settings, and switches the overlays. A missing control is skipped.</summary>
sealed partial class AMeauView : WindowBaseView
{
    const string UsualLogin = "当前走正常账号流程", NewAccount = "当前使用新账号";
    const double ForceEnterSeconds = 3;

    static readonly (BACKSTAGE_SELECT_TYPE Type, string Control)[] s_environments =
    [
        (dev, "dev_root"), (test, "test_use_btn"), (num, "num_use_btn"), (prod, "prod_use_btn"), (sys, "sys_use_btn"),
        (dev2, "dev2_use_btn"), (test2, "test2_use_btn"), (qat, "qat_use_btn"), (art, "art_use_btn"),
    ];

    /// <summary>The check boxes of the device levels, from low to high.</summary>
    static readonly string[] s_levels = ["device_low_checkbox", "device_medium_checkbox", "device_high_checkbox"];

    static readonly OrderedDictionary<string, Action<bool>> s_overlays = new()
    {
        ["report_checkbox"] = SwitchReport,
        ["fps_checkbox"] = SwitchOverlay<ShowFPS>,
        ["luamemory_checkbox"] = static isOn => Const.IS_PROFILER_MODE |= isOn,
        ["netstatus_checkbox"] = SwitchOverlay<ShowNetwork>,
        ["sdk_debug_checkbox"] = static isOn => Const.SDK_DEBUG = isOn,
    };

    /// <summary>The environment that a button has chosen in this process. Another opening of the menu offers only that one.</summary>
    static BACKSTAGE_SELECT_TYPE _select_type = online;

    [Setting] public KitPlayTween? m_play_tween { get; set; }

    static string StoredUid => ConfigUtil.GetIntField(ConfigType.QUICK_LOGIN_KEY).ToString(CultureInfo.InvariantCulture);

    static string QuickLogin => "当前使用UID ：" + StoredUid;

    public override void view_init(Hashtable param)
    {
        m_ui_container.Prepare(["bg_icon", "select_platform_meau"]);
        var leftover = ZVUtil.GetPersistentDataPath() + "qel_config.json";
        if (File.Exists(leftover)) CFileUtil.DeleteFile(leftover);
    }

    public override void view_open(Hashtable param)
    {
        LocalHost.UseStored();
        ZVUINew.SetInputText(StoredUid, Part("login_uid_input"));
        ZVUINew.SetInputText(Const.FrameRate.ToString(CultureInfo.InvariantCulture), Part("rate_input"));
        ZVUINew.SetInputText(LocalHost.Address, Part("local_host_input"));
        Tick("show_doc_id_checkbox", Const.ShowDocId);
        Tick("show_icon_id_checkbox", Const.ShowIconId);
        Tick("show_cmp_checkbox", Const.ForceShowCmp);
        Tick("track_coroutine_checkbox", Const.TrackCoroutine);
        SceneObject.Active = true;

        if (AccountUtil.IsAccountReplace) ShowStatus(NewAccount);
        else ShowStatus(ConfigUtil.GetBoolField(ConfigType.USE_QUICK_LOGIN) ? QuickLogin : UsualLogin);
        Write("build_time", "Build Time ：" + Util.SecToYMDHMS(Const.BUILD_VERSION_TIME));
        ShowProfile();
        Show("recording_results_btn", AutoTest.GetTestId() != "");
        Show("recording_perform_btn", AutoTest.GetTestId() != "");
        Show("select_platform_meau", false);
        ShowPlatform("base");
        foreach (var (type, control) in s_environments)
            if (_select_type != online && type != _select_type) Show(control, false);
        Show("idfa_panel", false);
    }

    public override IEnumerator view_close(Hashtable param)
    {
        if (m_play_tween != null) m_play_tween.Play(forward: false);
        else
        {
            Debuger.LogError("-----------view_close");
            SceneObject.Active = false;
        }
        yield break;
    }

    /// <summary>
    /// Only a menu that waits for the developer gets this step. So the page appears here, and doesn't flash up when the menu is skipped.
    /// </summary>
    public void view_check_version(Hashtable param)
    {
        Write("lbl_person_env", "");
        Show("init_check_root", false);
        Show("list_meau_page", true);
        if (m_play_tween != null) m_play_tween.Play(forward: true);
    }

    /// <summary>Shows the environments once the pointer has rested on the button for the user id.</summary>
    public IEnumerator view_check_force_enter(Hashtable param)
    {
        var trigger = Part("set_uid_btn");
        do
        {
            do yield return Wait.EndOfFrame;
            while (!IsHovered(trigger));
            yield return Wait.Seconds(ForceEnterSeconds);
        }
        while (!IsHovered(trigger));
        Show("btn_meau", true);
        Show("init_check_root", false);
    }

    public void view_dev_platform_btn(Hashtable param)
    {
        var isShown = param["show_meau"] is true;
        Show("select_platform_meau", isShown);
        Part("dev_platform_btn")?.LocalEuler = new Vector3(isShown ? 0 : 180, 0, 0);
    }

    public void view_set_uid_btn(Hashtable param) => ShowStatus(QuickLogin);

    public void view_clear_uid_btn(Hashtable param)
    {
        ZVUINew.SetInputText(StoredUid, Part("login_uid_input"));
        ShowStatus(UsualLogin);
    }

    public void view_new_account_btn(Hashtable param) => ShowStatus(NewAccount);

    public void view_idfa_btn(Hashtable param) =>
        Transform.Find("list_meau_page/idfa_panel")?.SceneObject.GetOrAdd<ShowIDFA>().SceneObject.Active = true;

    void ShowProfile()
    {
        var model = "高端机";
        if (ConfigUtil.GetIntField(ConfigType.DeviceConfigVersion) < 1) model = "未知机型";
        else if (DeviceManager.IsLowLevel()) model = "低端机";
        else if (DeviceManager.IsMediumLevel()) model = "中端机";
        Write("profile_lb", string.Create(CultureInfo.InvariantCulture,
            $"CPU:{DeviceFacts.ProcessorFrequency / 1000f:#.#}GHz  RAM:{DeviceFacts.SystemMemory / 1000f:#.#}GB  "
                + $"Graphics:{DeviceFacts.GraphicsMemory / 1024f:#.#}GB  {model}  {DeviceManager.GetGPU()}"));
        Write("did_lb", "GID:" + ZVUtil.GetDeviceId());
        foreach (var (box, apply) in s_overlays)
        {
            Tick(box, false);
            apply(false);
        }
        ShowDeviceLevel();
    }

    void ShowDeviceLevel()
    {
        Tick("device_auto_checkbox", Const.DEVICE_TYPE_DEBUG < 0);
        foreach (var (level, box) in s_levels.Index()) Tick(box, Const.DEVICE_TYPE_DEBUG == level);
    }

    void ShowPlatform(string? platform) => m_ui_container["dev_type_root"]?["label"]?.text = platform ?? "";

    void ShowStatus(string status) => Write("load_status_info_lb", status);

    void ApplyOverlay(string box) => s_overlays[box](ZVUINew.GetCheckBox(Part(box)));

    static void SwitchReport(bool isOn)
    {
        Const.PROFILE_REPORT = isOn;
        if (isOn) MemoryDebugger.CreateInstance();
        else MemoryDebugger.DestoryInstance();
    }

    static void SwitchOverlay<T>(bool isOn) where T : Behaviour, new() =>
        (isOn ? Scene.Find("Game")?.GetOrAdd<T>() : Scene.Find("Game")?.Get<T>())?.Enabled = isOn;

    static bool IsHovered(Transform? trigger) => trigger != null
        && UIEvents.Pointers.Any(pointer => pointer.Entered != null && pointer.Entered.Transform.IsBelow(trigger));

    Transform? Part(string name) => m_ui_container[name]?.transform;

    void Show(string name, bool isShown) => ZVUINew.SetActiveSelf(isShown, Part(name));

    void Tick(string name, bool isOn) => ZVUINew.SetCheckBox(isOn, Part(name));

    void Write(string name, string text) => ZVUIUtils.SetLabel(Part(name), text);
}
