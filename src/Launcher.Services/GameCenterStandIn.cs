/*
 * Plays the game centre: Authenticate decides who LocalUser is, and reports of scores and
 * achievements are noted, then answered with true for Succeed alone.
 */
using Client.Services.Outside;

namespace Launcher.Services;

sealed class GameCenterStandIn() : StandIn("gamecenter"), IGameCenter
{
    static readonly LocalUser s_nobody = new(false, "", "");

    public LocalUser? LocalUser { get; private set; } = s_nobody;

    public void Authenticate(Action<string?> answer)
    {
        Note("authenticate");
        Ask("Play as Orla?", outcome =>
        {
            // Set before the answer, so that the receiver sees the new user. A cancelled or failed
            // attempt also signs out a player who was signed in; a Silent one changes nothing.
            LocalUser = outcome == Outcome.Succeed ? new LocalUser(true, Mark + "player", "Orla") : s_nobody;
            answer(outcome switch { Outcome.Succeed => null, Outcome.Cancel => "the player gave up", _ => Trouble });
        });
    }

    public void ShowLeaderboard() => Note("show the leaderboard");

    public void ShowAchievements() => Note("show the achievements");

    public void ReportProgress(string? achievement, double percent, Action<bool> answer) => Report($"achievement {achievement}", answer);

    public void ReportScore(string leaderboard, long score, Action<bool> answer) => Report($"score {score} on {leaderboard}", answer);

    void Report(string call, Action<bool> answer)
    {
        Note(call);
        Answer(outcome => answer(outcome == Outcome.Succeed));
    }
}
