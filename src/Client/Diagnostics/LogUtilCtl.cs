using System.Collections;
using Client.App;

namespace Client.Diagnostics;

/// <summary>The plugin "LogUtil": lets a message on the bus send an operate log.</summary>
sealed class LogUtilCtl
{
    public static void Init() =>
        MsgManager.AddListener(MsgHelper.Action("system", nameof(action_send_operate_log)), action_send_operate_log);

    public static void action_send_operate_log(Hashtable? param) => LogUtil.OperateLog(param?["log_content"]?.ToString());
}
