using System.Collections;
using Engine;
using Engine.Devices;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Immediate;
using Engine.UI.Texts;

namespace Launcher.Services;

/// <summary>Runs the stand-ins' waits, and shows their questions one at a time. It outlives a reload, as the real services would.</summary>
sealed class StandInScreen : Behaviour
{
    static StandInScreen? s_instance;

    readonly Queue<(string Title, string Text, Outcome[] Choices, Action<Outcome> Answer)> _questions = new();

    public static StandInScreen Instance
    {
        get
        {
            if (s_instance == null) s_instance = new SceneObject("StandIns") { SurvivesSceneSwitch = true }.Add<StandInScreen>();
            return s_instance;
        }
    }

    public void Ask(string title, string text, bool canFail, Action<Outcome> answer) =>
        _questions.Enqueue((title, text,
            canFail ? [Outcome.Succeed, Outcome.Cancel, Outcome.Fail] : [Outcome.Succeed, Outcome.Cancel], answer));

    public void After(double seconds, Action work)
    {
        StartRoutine(Run());

        IEnumerator Run()
        {
            // Even without a delay the work waits for a frame, so the caller has returned before
            // its answer comes.
            yield return null;
            if (seconds > 0) yield return Wait.RealSeconds(seconds);
            work();
        }
    }

    protected override void OnGui()
    {
        const float Width = 520, Height = 200, Pitch = 160;
        // Peeked, not taken, since the window has to be drawn again until the player chooses.
        if (!_questions.TryPeek(out var question)) return;
        Gui.BeginWindow(new Rect((Screen.Width - Width) / 2, (Screen.Height - Height) / 2, Width, Height), question.Title,
            new Color(0.05f, 0.07f, 0.1f));
        Gui.Label(new Rect(0, 0, Width, 96), question.Text, new GuiStyle(Color.White, 20, TextAnchor.MiddleCenter));
        // The buttons are centred: three start at 28, 188 and 348, two at 108 and 268. A question
        // leaves the queue before its answer runs, so that the answer may ask again.
        foreach (var (index, choice) in question.Choices.Index())
            if (Gui.Button(new Rect((Width - question.Choices.Length * Pitch) / 2 + index * Pitch + 8, 100, Pitch - 16, 48),
                choice.ToString())) _questions.Dequeue().Answer(choice);
        Gui.EndWindow();
    }
}
