using System.Numerics;
using Engine;
using Engine.Objects;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>The subtitles and the music of timelines.</summary>
partial class TimelineManager
{
    const int SubtitlePanelResId = 116;

    /// <summary>The kinds of steps in the column BGMParam.</summary>
    const int StartsMusic = 0, StopsMusic = 1;

    /// <summary>
    /// The handles of the music that timelines have started, by sound id. It plays on until a timeline or a reload stops it.
    /// </summary>
    readonly Dictionary<int, int> BGMDic = [];

    TimelineSubtitleList? curSubtitleList;
    TLSubtitleData? curSubtitleData;
    int curSubtitleIndex = -1;          // the next one to show
    SceneObject? SubtitlePanel;
    Resource? _subtitleResource;
    Text? SubtitleText;

    /// <summary>
    /// Loads the panel, which stays until a reload. The callback also runs if that fails, but not if the panel exists already.
    /// </summary>
    public void PreloadSubtitlePanel(Action? loadEndCallback)
    {
        if (SubtitlePanel != null) return;
        if (GUIMgr.m_PanelRoot == null) loadEndCallback?.Invoke();
        else ResourceFactory.Instance.LoadResource(SubtitlePanelResId, resource =>
        {
            if (SubtitlePanel == null && resource?.InstantiateSceneObject(GUIMgr.m_PanelRoot) is { } panel)
            {
                SubtitlePanel = panel;
                _subtitleResource = resource;
                panel.Transform.LocalPosition = Vector3.Zero;
                panel.Active = false;
                SubtitleText = UIItem.GetChildComp<Text>(SubtitlePanel.Transform, "SubTitle");
            }
            else ResourceFactory.Instance.UnLoadResource(resource);
            LayoutMgr.ReplaceFont(SubtitlePanel);
            loadEndCallback?.Invoke();
        });
    }

    void UnloadSubtitlePanel()
    {
        SubtitlePanel?.Destroy();
        SubtitlePanel = null;
        SubtitleText = null;
        ResourceFactory.Instance.UnLoadResource(_subtitleResource, atOnce: true);
        _subtitleResource = null;
    }

    void StartShowSubTitle(int timelineIndex)
    {
        curSubtitleList = CsvMgr.Instance.GetCsv<CsvTimelineSubtitleCfg>(eAllCSV.eAC_CsvTimelineSubtitleCfg).GetData(timelineIndex);
        curSubtitleData = null;
        curSubtitleIndex = curSubtitleList == null ? -1 : 0;
    }

    void StopShowSubTitle()
    {
        curSubtitleList = null;
        curSubtitleData = null;
        curSubtitleIndex = -1;
        if (SubtitlePanel != null) SubtitlePanel.Active = false;
    }

    /// <summary>Subtitles follow the timeline's own time. At most one starts in a frame.</summary>
    public override void LateUpdate(float fTime, float fDTime)
    {
        if (SubtitlePanel == null || curSubtitleList == null || director == null) return;
        var frame = (int)(director.Time * TimelineFrameRate);
        if (curSubtitleList.GetTLSubtitleData(curSubtitleIndex) is { } next && frame >= next.FrameRegion.StartFrame)
        {
            curSubtitleData = next;
            SubtitlePanel.Active = true;
            curSubtitleIndex++;
            var label = FGDocmData.GetLabelByCfg(next.TextID);
            if (label == null) Log.Error("fight", "没找到对应的文本:" + next.Subtitle);
            UIItem.SetText(SubtitleText, label ?? next.Subtitle);
            if (next.Voice != 0) SoundMgr.Instance.PlaySound(next.Voice);
        }
        if (curSubtitleData != null && frame >= curSubtitleData.FrameRegion.EndFrame) SubtitlePanel.Active = false;
    }

    // ---- music

    /// <summary>Runs the steps of a list such as "0:400201|1:400201" that belong to the timeline's start, or else to its end.</summary>
    void HandleTimelineBGM(string param, bool startPlay)
    {
        foreach (var (kind, soundId) in Pairs(param))
        {
            if (soundId == -1) Log.Error("fight", "Timeline表中  BGMParam配置有问题:" + param);
            else if (kind == (startPlay ? StartsMusic : StopsMusic) && !PlayBGM(soundId, startPlay))
                Log.Info("fight", $"{(startPlay ? "Timeline开始BGM  已经播放BGM:" : "Timeline结束BGM  没有BGM:")}{soundId} 排查:{param}");
        }
    }

    /// <summary>Starts or stops the music of a sound id. Returns false if it is in that state already.</summary>
    public bool PlayBGM(int resId, bool startPlay)
    {
        if (BGMDic.ContainsKey(resId) == startPlay) return false;
        if (startPlay) BGMDic[resId] = SoundMgr.Instance.PlaySound(resId);
        else if (BGMDic.Remove(resId, out var handle)) SoundMgr.Instance.Remove(handle);
        return true;
    }
}
