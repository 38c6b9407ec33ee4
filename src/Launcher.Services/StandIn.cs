using Client.Common.Timing;
using Engine;

namespace Launcher.Services;

enum Outcome { Succeed, Fail, Cancel, Silent }

/// <summary>Plays an outside service for developers: notes what it is given, and answers with the outcome that has been set.</summary>
abstract class StandIn(string name)
{
    /// <summary>All ids and tokens of stand-ins begin with this.</summary>
    public const string Mark = "standin-";

    /// <summary>Real seconds that a screen takes which nobody sees.</summary>
    const double Moment = 0.8;

    protected const string Trouble = "the stand-in fails on purpose";

    public string Name => name;

    /// <summary>While this is null, requests succeed.</summary>
    public Outcome? Forced { get; set; }

    /// <summary>Whether the player chooses the outcome of each request to which the real service shows a screen.</summary>
    public bool Asks { get; set; }

    /// <summary>Real seconds before each answer.</summary>
    public double Delay { get; set; }

    /// <summary>The text is shown and logged, so it must hold no token and no e-mail address.</summary>
    public void Note(string call)
    {
        StandIns.Calls.Add($"{name}: {call}");
        Log.Info("stand-in", StandIns.Calls[^1]);
    }

    /// <summary>Answers in the next frame or after the delay; never, if the outcome is Silent.</summary>
    public void Answer(Action<Outcome> answer) => Answer(Forced ?? Outcome.Succeed, answer);

    /// <summary>
    /// For a request to which the real service shows a screen. It succeeds after a moment, unless the player chooses or an outcome is set.
    /// </summary>
    public void Ask(string question, Action<Outcome> answer, bool canFail = true)
    {
        if (Forced != null) Answer(answer);
        else if (!Asks) StandInScreen.Instance.After(Moment, () => answer(Outcome.Succeed));
        else StandInScreen.Instance.Ask($"Stand-in: {name}", question, canFail, chosen => Answer(chosen, answer));
    }

    /// <summary>Moves an answer to another thread, as some services do.</summary>
    public static Action<Outcome> OnWorker(Action<Outcome> answer) => outcome => Loom.RunAsync(() => answer(outcome));

    protected static string List<TKey, TValue>(IEnumerable<KeyValuePair<TKey, TValue>>? pairs) =>
        string.Join(' ', (pairs ?? []).Select(static pair => FormattableString.Invariant($"{pair.Key}={pair.Value}")));

    void Answer(Outcome outcome, Action<Outcome> answer)
    {
        if (outcome != Outcome.Silent) StandInScreen.Instance.After(Delay, () => answer(outcome));
    }
}
