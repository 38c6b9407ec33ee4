using System.Collections;
using Engine.Animating;
using Engine.Objects;
using Engine.Routines;
using ZorvGame;

namespace Client.Story.Graph.Parts;

/// <summary>The animation with which the panel of an EventUINode leaves.</summary>
sealed class CloseAnimation : Behaviour
{
    [Setting] public Animator? Animator { get; set; }
    [Setting] public string StateName { get; set; } = "";

    /// <summary>Plays the state and calls back at its end. False, and no call, if there is no such state.</summary>
    public bool Play(Action callback)
    {
        if (string.IsNullOrEmpty(StateName) || !Animator.HasAnimState(StateName)) return false;
        Animator!.Play(StateName);
        StartRoutine(CallAtEnd(callback));
        return true;
    }

    IEnumerator CallAtEnd(Action callback)
    {
        yield return Wait.EndOfFrame;
        yield return Wait.Seconds(Animator!.Current().Length);
        callback();
    }
}
