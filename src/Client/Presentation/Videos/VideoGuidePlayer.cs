using Client.Resources.Pools;
using Engine.Objects;
using Engine.UI.Meshes;
using Engine.Videos;

namespace Client.Presentation.Videos;

/// <summary>Shows a looping guide film of the package "video". Its object also needs a RawImage and a VideoPlayer.</summary>
sealed class VideoGuidePlayer : Behaviour
{
    RawImage? textureTarget;
    VideoPlayer? videoPlayer;

    VideoPlayer Player => videoPlayer.OrNull() ?? Require<VideoPlayer>();

    /// <summary>Takes the picture and the player of its object. Waking does that; scripts call it after adding one of them.</summary>
    public void FindComponents()
    {
        textureTarget = Get<RawImage>();
        videoPlayer = Get<VideoPlayer>();
    }

    /// <summary>Stops the old film and prepares this one.</summary>
    public void SetVideo(string VideoName)
    {
        Stop();
        Player.Address = ResMgr.GetVideoLoadPath(VideoName);
        Prepare();
    }

    public void Prepare() => Player.Prepare();

    public void Play()
    {
        Player.Loop = true;
        Player.PlayOnEnable = true;
        Player.Play();
    }

    public void Pause() => Player.Pause();

    /// <summary>Stops the film, and keeps it from starting when the object is shown again. Disabling does that too.</summary>
    public void Stop()
    {
        if (videoPlayer == null) return;
        videoPlayer.PlayOnEnable = false;
        videoPlayer.Stop();
    }

    protected override void Awake() => FindComponents();

    protected override void OnDisable() => Stop();

    protected override void Step()
    {
        if (videoPlayer != null && videoPlayer.IsPlaying && textureTarget != null) textureTarget.Texture = videoPlayer.Texture;
    }
}
