using System.Collections;
using System.Globalization;
using Client.App;
using Client.App.Windows;
using Client.Common;
using Client.Common.Json;
using Client.Data;
using Client.Presentation.Quality;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine;
using Engine.Content;
using Engine.UI.Controls;

using static Client.App.BACKSTAGE_SELECT_TYPE;

namespace Client.Tools.Menu;

/// <summary>
/// The developers' start menu, which a build that isn't released opens once, before anything is loaded. It chooses the back end,
/// the user and the debug aids, and then starts the loading. "ENTER_DEBUG_ENV" in the game's configuration can choose in its place.
/// </summary>
sealed partial class AMeauCtl : WindowBaseCtl
{
    public enum DEV_PLATFORM_TYPE { Base, alpha, beta, gamma }

    const string DocIdPreference = "offline:show_doc_id_checkbox", TrackingPreference = "track_coroutine",
        PersonVersion = "is_person_version";
    const int LeastRate = 30, GreatestRate = 60;

    /// <summary>The environment of the button "dev", for each platform.</summary>
    static readonly BACKSTAGE_SELECT_TYPE[] s_platforms = [dev, alpha_dev, beta_dev, gamma_dev];

    /// <summary>The values of "ENTER_DEBUG_ENV" that skip the menu.</summary>
    static readonly Dictionary<string, BACKSTAGE_SELECT_TYPE> s_shortcuts =
        new() { ["dev"] = dev, ["test"] = test, ["test2"] = test2, ["op"] = num };

    bool m_show_select_meau;
    DEV_PLATFORM_TYPE cur_type;
    InputField? auto_test_id_desc, login_uid_desc, rate_value_lb;

    public override IEnumerator action_open(Hashtable param)
    {
        yield return base.action_open(param);
        ZVUINew.RemoveReloadBackground();
        ReadPreferences();
        m_show_select_meau = false;
        cur_type = DEV_PLATFORM_TYPE.Base;
        RenderView(param);

        var config = BuiltIn.Load<TextAsset>("Config/game_config");
        var common = new JSONObject(config?.Text)["common"];
        if (config != null) BuiltIn.Unload(config);
        if (s_shortcuts.TryGetValue(common?["ENTER_DEBUG_ENV"]?.str ?? "", out var environment))
        {
            yield return UseEnvironment(environment, param);
            yield break;
        }

        MsgManager.Broadcast(MsgHelper.Action(m_cur_plugin, "action_check_version"),
            new Hashtable { [PersonVersion] = common?["ENV_PERSON_VERSION"]?.AsBool ?? false });
        auto_test_id_desc = InputAt("auto_test_root/test_id_input");
        login_uid_desc = InputAt("login_with_uid_root/login_uid_input");
        rate_value_lb = InputAt("FrameRateRoot/rate_input");
    }

    public IEnumerator action_set_uid_btn(Hashtable param)
    {
        if (NumberIn(login_uid_desc) is not (>= 1 and var uid)) Complain("输入的UID格式不正确(全数字并且大于0，不做其他验证)。");
        else if (uid == ConfigUtil.GetIntField(ConfigType.QUICK_LOGIN_KEY)) Complain("UID没有发生变化");
        else
        {
            AccountUtil.ModifyAccountReplaceField(false);
            ConfigUtil.ModifyField(ConfigType.USE_QUICK_LOGIN, new JSONObject(true));
            ConfigUtil.ModifyField(ConfigType.QUICK_LOGIN_KEY, new JSONObject(uid));
            RenderView(param);
        }
        yield break;
    }

    public IEnumerator action_new_account_btn(Hashtable param) => Render(param, static () =>
    {
        AccountUtil.ClearUid();
        AccountUtil.ModifyGameLoginWay(0, "");
        AccountLoginModel.AccountNewGame = true;
    });

    public IEnumerator action_set_rate_btn(Hashtable param)
    {
        if (NumberIn(rate_value_lb) is not { } rate) yield break;
        Const.IsSetFrameRateManually = rate is >= LeastRate and <= GreatestRate;
        if (Const.IsSetFrameRateManually)
        {
            Const.FrameRate = rate;
            Host.Window.FrameRate = rate;
        }
        else Complain("帧数输入不合法");
    }

    public IEnumerator action_set_local_host_btn(Hashtable param)
    {
        var text = (param["local_host_desc"] as string ?? "").Trim();
        if (LocalHost.Choose(text)) ConfigUtil.ModifyField(ConfigType.LocalHostPortString, JSONObject.StringJson(text));
        else
            Complain(
                "A server is given as HOST:PORT, with a port from 1 to 65535. Leave the field empty for the environment's own server.");
        yield break;
    }

    static void ReadPreferences()
    {
        if (!Preferences.Has(DocIdPreference)) Store(DocIdPreference, Const.ShowDocId);
        if (!Preferences.Has(TrackingPreference)) Store(TrackingPreference, false);
        Const.ShowDocId = Preferences.GetInt(DocIdPreference) == 1;
        Const.TrackCoroutine = Preferences.GetInt(TrackingPreference) == 1;
        if (Preferences.Has(DeviceManager.ForcedLevelPreference))
            Const.DEVICE_TYPE_DEBUG = Preferences.GetInt(DeviceManager.ForcedLevelPreference);
        else Preferences.Set(DeviceManager.ForcedLevelPreference, DeviceManager.NoChoice);
    }

    IEnumerator UseEnvironment(BACKSTAGE_SELECT_TYPE environment, Hashtable param)
    {
        UrlReplaceModel.BACKSTAGE_SELECT = environment;
        CheckAutomation();
        MsgManager.Broadcast(MsgHelper.Action("system", "game_load"), []);
        RenderView(param);
        MsgManager.Broadcast(MsgHelper.Action(m_cur_plugin, "action_close"), []);
        ZVUIManager.RemoveWindow(m_cur_plugin + ZVUIManager.WINDOW_END);
        yield break;
    }

    void CheckAutomation()
    {
        if (Util.GetPlatform() != "android") return;
        if (auto_test_id_desc?.Text.Trim().Split('|') is [var testId, var version]) AutoTest.StartTest(testId, version);
        else AutoTest.StopTest();
    }

    IEnumerator UsePlatform(DEV_PLATFORM_TYPE platform, Hashtable param) => Render(param, () =>
    {
        cur_type = platform;
        AddParam(param, "cur_type", platform.ToString().ToLowerInvariant());
    });

    IEnumerator ForceLevel(int level, Hashtable param) => Render(param, () =>
    {
        Const.DEVICE_TYPE_DEBUG = level;
        Preferences.Set(DeviceManager.ForcedLevelPreference, level);
    });

    /// <summary>An action that does one thing, and then renders the view.</summary>
    IEnumerator Render(Hashtable param, Action? first = null) => Do(first + (() => RenderView(param)));

    static IEnumerator Do(Action step)
    {
        step();
        yield break;
    }

    InputField? InputAt(string path) => Transform.Find("list_meau_page/info/" + path)?.Get<InputField>();

    static int? NumberIn(InputField? input) => int.TryParse(input?.Text, CultureInfo.InvariantCulture, out var number) ? number : null;

    static void Store(string preference, bool isOn) => Preferences.Set(preference, isOn ? 1 : 0);

    static void Complain(string content) =>
        MsgManager.Broadcast(MsgHelper.Action("Error", "action_open"), new Hashtable { ["content"] = content });
}
