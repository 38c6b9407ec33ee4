namespace Client.Common;

static class GameUtil
{
    static volatile bool s_is_playing = true;

    /// <summary>False once the program ends: long loops on other threads stop then.</summary>
    public static bool IsPlaying
    {
        get => s_is_playing;
        set => s_is_playing = value;
    }
}
