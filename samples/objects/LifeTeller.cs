using System.Collections;
using System.Runtime.CompilerServices;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;

namespace Samples;

/// <summary>
/// Prints the callbacks of its life in their order, each once. After the scene's time it destroys its object;
/// without a window, the program ends then.
/// </summary>
sealed class LifeTeller : Behaviour
{
    readonly HashSet<string> _told = [];

    [Setting] public float Seconds { get; set; } = 10;

    void Tell([CallerMemberName] string callback = "")
    {
        if (_told.Add(callback)) Console.WriteLine($"{Clock.Time:0.00} {SceneObject.Name}: {callback}");
    }

    protected override void Awake() => Tell();

    protected override void OnEnable() => Tell();

    protected override void FirstStep()
    {
        Tell();
        StartRoutine(Live());
    }

    protected override void FixedStep() => Tell();

    protected override void Step() => Tell();

    protected override void LateStep() => Tell();

    protected override void OnDisable() => Tell();

    protected override void OnDestroy()
    {
        Tell();
        Sample.End();
    }

    IEnumerator Live()
    {
        yield return Wait.EndOfFrame;
        Tell("routine, after the frame was drawn");
        yield return Wait.Seconds(Seconds);
        Tell("routine, its time is over");
        SceneObject.Destroy();
    }
}
