namespace Client.Data;

static class LoginModel
{
    /// Scripts set it when the player is in; the loading sequence waits for it.
    public static bool IsFinishedLogin;

    /// The client's number of a system language, by its English name; 0 for those that it doesn't speak.
    public static int GetLangId(string language) => language switch
    {
        "German" => 1,
        "French" => 2,
        "Portuguese" => 3,
        "Spanish" => 4,
        "Chinese" or "ChineseSimplified" => 6,
        "ChineseTraditional" => 7,
        "Korean" => 12,
        "Italian" => 14,
        "Japanese" => 15,
        _ => 0,
    };
}
