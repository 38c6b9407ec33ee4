using Client.UI.Facade;
using Engine;
using Engine.Frames;
using Engine.Objects;
using Engine.UI.Pointers;
using Engine.UI.Texts;

namespace Client.Story.Graph.Parts;

/// <summary>Types out the text that its label has at the first step. A click ends the talk.</summary>
sealed class UITalk : Behaviour, IPointerClickHandler
{
    const float UsualSpeed = 0.2f;

    /// <summary>In characters. The sum of the frames' times can fall just short of a character's time.</summary>
    const double Tolerance = 1e-4;

    string ContextStr = "";
    double totalTime;
    int curShowLength;

    /// <summary>It defaults to the text of the descendant "Context".</summary>
    [Setting] public Text? ContextText { get; set; }

    /// <summary>Seconds for each character.</summary>
    [Setting] public float SpreadSpeed { get; set; }

    /// <summary>Lets a click on an unfinished text write out the rest. Otherwise it ends the talk at once.</summary>
    [Setting] public bool WritesOutFirst { get; set; }

    public void OnPointerClick(PointerEvent e)
    {
        if (WritesOutFirst && curShowLength < ContextStr.Length) totalTime = ContextStr.Length * (double)SpreadSpeed + SpreadSpeed;
        else EventManager.GetInstance().DispatchEvent(GameEvent.Talk_End);
    }

    protected override void Awake()
    {
        // A panel that is made during the frame's steps is drawn once before its first step, and must not show the whole line then.
        ContextText ??= ZVUI.FindTrans(Transform, "Context", include_unactive: true)?.Get<Text>();
        ContextText?.Alpha = 0;
    }

    protected override void FirstStep()
    {
        if (SpreadSpeed <= 0) SpreadSpeed = UsualSpeed;
        if (ContextText == null)
        {
            Log.Error("story", $"prefab:{Name} 上的UITalkEventListener的ContextText未赋值");
            return;
        }
        ContextStr = ContextText.Content;
        ContextText.Content = "";
        ContextText.Alpha = 1;
    }

    protected override void Step()
    {
        totalTime += Clock.Delta;
        var length = (int)Math.Min(totalTime / SpreadSpeed + Tolerance, ContextStr.Length);
        if (length > 0 && length < ContextStr.Length && char.IsHighSurrogate(ContextStr[length - 1])) length--;
        if (length == curShowLength) return;
        curShowLength = length;
        ContextText!.Content = ContextStr[..length];
    }
}
