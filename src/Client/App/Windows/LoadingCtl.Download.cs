using System.Collections;
using System.Globalization;
using Client.Common;
using Client.Common.Json;
using Client.Data;
using Client.Diagnostics;
using Client.Resources;
using Engine.Frames;
using Engine.Routines;

namespace Client.App.Windows;

// The two stages of the asset update.
sealed partial class LoadingCtl
{
    const double Megabyte = 1024 * 1024;

    IEnumerator DownloadPackages()
    {
        ConfigUtil.ModifyField(ConfigType.AccUid, new JSONObject(0));
        Const.INIT_REQUEST_OVER = true;
        AssetUpdateManager.UpdateInterval = 15;
        if (!SvrMetaManager.GetMetaData().IsTable)
            throw new InvalidDataException("The server's answer to \"init\" holds no list of packages");
        AssetUpdateManager.LoadMeta();
        yield return RunStage(stage_2_rate, stage_3_rate);
        LoadingLog("Load Res Meta Over");
        Process(1000);
        AssetUpdateManager.InitDownLoadSize();
    }

    IEnumerator DownloadBaseFiles()
    {
        AssetUpdateManager.UpdatePkgVersion();
        Debuger.Log("check begin time = " + Clock.RealTime);
        AssetUpdateManager.CheckBaseFile([]);
        yield return RunStage(stage_3_rate, stage_4_rate);
        LoadingLog("Update Package Version Over");
        Process(1100);
        AssetUpdateManager.InitDownLoadSize();
        Event("download_resource");
    }

    /// <summary>
    /// Waits for this stage's own run of the progress action. The flag m_download_finish won't do: the stage before may set it late.
    /// </summary>
    static IEnumerator RunStage(float from, float to)
    {
        var isDone = false;
        m_download_finish = false;
        MsgManager.Broadcast("Loading:action_check_progress", new Hashtable
        {
            ["cur_min_progress"] = from,
            ["cur_max_progress"] = to,
            ["lb_id"] = DownloadText,
            ["on_finish"] = (Callback)(() => isDone = true),
        });
        if (AssetUpdateManager.IsFinishedBaseUpdate()) yield break;
        yield return Wait.Until(() => isDone);
        yield return WaitProgress(to);
    }

    static Wait WaitProgress(float target) => Wait.Until(() => LoadingView.s_ProgressValue >= target);

    /// <summary>Shows the progress of one stage until its files are there.</summary>
    public IEnumerator action_check_progress(Hashtable param)
    {
        var from = (float)param.Number("cur_min_progress");
        var to = (float)param.Number("cur_max_progress");
        var isFinished = AssetUpdateManager.IsFinishedBaseUpdate();
        if (isFinished)
        {
            ShowProgress(param, to, to);
            yield return Wait.Seconds(PollSeconds);
        }
        for (var loaded = 0L; !isFinished;)
        {
            isFinished = AssetUpdateManager.IsFinishedBaseUpdate();
            AssetUpdateManager.GetUpdateProgress(out var current, out var total);
            loaded = Math.Min(Math.Max(current, loaded), total);
            AddParam(param, "loaded_size", loaded);
            AddParam(param, "total_size", total);
            AddParam(param, "extra_info",
                string.Create(CultureInfo.InvariantCulture, $"   {loaded / Megabyte:0.00}MB/{total / Megabyte:0.00}MB"));
            AddParam(param, "tip_label", LoginModel.GetLoginAccountLabel((int)param.Number("lb_id")));

            var progress = total == 0 ? from : from + (to - from) / total * loaded;
            // A finished stage shows its exact end, which the computed value could miss by a rounding error.
            if (isFinished) progress = to;
            ShowProgress(param, progress, progress);
            yield return Wait.Seconds(PollSeconds);
        }
        m_download_finish = true;
        (param["on_finish"] as Callback)?.Invoke();
    }
}
