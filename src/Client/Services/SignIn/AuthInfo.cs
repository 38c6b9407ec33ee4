namespace ZVLoginService;

enum AuthType { Google = 1, Facebook, Apple, GameCenter }

enum AuthError { None, Unknown, Uninitialized, GameCenterDisable }

/// <summary>What scripts get of a sign-in. It holds no token, so a game server can't verify it.</summary>
sealed class AuthInfo
{
    public string? userId, displayName;
    public AuthType type;
    public AuthError errCode;

    /// <summary>Why it failed. After a success it may say why the name is missing.</summary>
    public string? message;
}
