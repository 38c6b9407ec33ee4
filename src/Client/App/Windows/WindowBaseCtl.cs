using System.Collections;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;

namespace Client.App.Windows;

/// <summary>Base of compiled window controllers. Its action_open doesn't render the view: subclasses do that after calling it.</summary>
class WindowBaseCtl : BaseController
{
    protected string m_cur_plugin = "";

    public override IEnumerator action_init(Hashtable param)
    {
        m_cur_plugin = GetType().Name.Replace("Ctl", "", StringComparison.Ordinal);
        RenderView(param);
        yield return null;
    }

    public override IEnumerator action_uninit(Hashtable param)
    {
        Debuger.LogRoutineWarning(Name + " action_uninit.");
        RenderView(param);
        yield break;
    }

    public override IEnumerator action_open(Hashtable param)
    {
        LogManager.CBLog(CB_LOG_TYPE.OTHER, "window_open:" + m_cur_plugin, null, immediate: false, only_did: false);
        CrashReportAgentManager.PrintLog("window_open:{0}", m_cur_plugin);
        if (param.ContainsKey("top")) AddParam(param, "top", param["top"] is true);
        yield return null;
    }

    public override IEnumerator action_close(Hashtable param)
    {
        yield return null;
    }

    public virtual IEnumerator action_refresh_adv_window(Hashtable param)
    {
        AddParam(param, "cur_plugin", m_cur_plugin);
        RenderView(param);
        yield break;
    }

    // Every compiled window accepts these two actions, and by default ignores them.

    public virtual IEnumerator action_adv_click_btn(Hashtable param)
    {
        yield break;
    }

    public virtual IEnumerator action__d_adv_item(Hashtable param)
    {
        yield break;
    }
}
