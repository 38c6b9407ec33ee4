namespace Client.Common;

static class GameUtil
{
    static volatile bool s_is_playing = true;

    /// False once the program ends: long loops on other threads stop then.
    public static bool IsPlaying
    {
        get => s_is_playing;
        set => s_is_playing = value;
    }
}
