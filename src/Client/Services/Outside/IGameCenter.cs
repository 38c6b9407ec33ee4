namespace Client.Services.Outside;

sealed record LocalUser(bool IsAuthenticated, string Id, string Name);

/// <summary>The platform's service for players, leaderboards and achievements. It answers on the main thread.</summary>
interface IGameCenter
{
    LocalUser? LocalUser { get; }

    /// <summary>The answer is null after a success, and otherwise the error.</summary>
    void Authenticate(Action<string?> answer);

    void ShowLeaderboard();
    void ShowAchievements();
    void ReportProgress(string? achievement, double percent, Action<bool> answer);
    void ReportScore(string leaderboard, long score, Action<bool> answer);
}
