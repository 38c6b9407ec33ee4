using Engine.Objects;
using Engine.Scenes;
using Engine.Videos;

namespace ZorvGame;

/// <summary>
/// Plays the films of the objects "VideoPlayer1" and "VideoPlayer2" between fades. A scene without them has only the fades.
/// </summary>
sealed class VideoMgr : MaskFader<VideoMgr>
{
    VideoPlayer? videoPlayer1, videoPlayer2;
    SceneObject? VideoBGMask, VideoRoot;

    bool isEditorMode => videoPlayer1 == null;

    public override void Init()
    {
        base.Init();
        videoPlayer1 = Scene.Find("VideoPlayer1")?.Get<VideoPlayer>();
        videoPlayer2 = Scene.Find("VideoPlayer2")?.Get<VideoPlayer>();
        VideoBGMask = Scene.Find("ui_root")?.Transform.Find("VideoBGMask")?.SceneObject;
        VideoRoot = VideoBGMask?.Transform.Find("VideoRoot")?.SceneObject;
        videoPlayer1?.Ended += OnVideo1PlayEnd;
        videoPlayer2?.Ended += OnVideo2PlayEnd;
    }

    public void PlayVideo1() => Play(videoPlayer1, OnVideo1PlayEnd);

    /// <summary>The default stage starts when this film ends.</summary>
    public void PlayVideo2() => Play(videoPlayer2, OnVideo2PlayEnd);

    void Play(VideoPlayer? player, Action ended)
    {
        if (isEditorMode) return;
        if (player == null || player.Clip == null)
        {
            ended();
            return;
        }
        player.Play();
        ShowPicture(true);
        ShowFadeOutEffect(HideMask, 1);
    }

    void OnVideo1PlayEnd() => ShowFadeInEffect(OnVideo1EffectEnd, 0.5f);

    void OnVideo1EffectEnd()
    {
        ShowPicture(false);
        ShowFadeOutEffect(HideMask, 1);
    }

    void OnVideo2PlayEnd()
    {
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.StartGame, new StartGamePara(0));
        ShowFadeInEffect(() =>
        {
            HideMask();
            ShowPicture(false);
        }, 0.5f);
    }

    void ShowPicture(bool show)
    {
        VideoRoot?.Active = show;
        VideoBGMask?.Active = show;
    }
}
