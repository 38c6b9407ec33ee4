namespace Client.Data;

/// The signed-in player.
static class UtilUserData
{
    /// 0 while nobody is signed in.
    public static int GetUserId() => 0;
}
