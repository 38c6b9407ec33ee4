namespace Client.Common;

static class GameUtil
{
    static volatile bool s_is_playing = true;

    /// <summary>Becomes false when the program quits. Long loops on other threads check it and stop.</summary>
    public static bool IsPlaying
    {
        get => s_is_playing;
        set => s_is_playing = value;
    }
}
