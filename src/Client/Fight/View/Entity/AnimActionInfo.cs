using static ZorvGame.BoneEntity;

namespace ZorvGame;

delegate void AnimEndEvent(AnimActionInfo action);

/// <summary>
/// An animation that a BoneEntity has started and watches until it ends. A finished record is reused for the layer's next action.
/// </summary>
sealed class AnimActionInfo
{
    /// <summary>The values of completeType.</summary>
    public const int NotEnded = 0, Interrupted = 1, LeftItsStates = 2, PlayedOut = 3;

    public int layer;
    public string paraName = "";
    public AnimParaType paraType;

    /// <summary>The animator states that make up the action.</summary>
    public string[] stateNames = [];

    /// <summary>The hash of the name of the state that the action has entered.</summary>
    public int preNameHash;

    /// <summary>The layer was in a transition at the last check.</summary>
    public bool preIsInstranstion;

    /// <summary>A move to another of the action's states also ends it.</summary>
    public bool isInterruptDiffSelf;

    /// <summary>Another action may start on the layer while this one is active.</summary>
    public bool canInterrupt;
    public PlayAnimStep step;
    public int completeType;
    public AnimEndEvent? endEvent;

    /// <summary>An end callback without an argument, which spares its caller a wrapper.</summary>
    public Action? Ended;

    public bool IsActive => step != PlayAnimStep.Finish;
}
