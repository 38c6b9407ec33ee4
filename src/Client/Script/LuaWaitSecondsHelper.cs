using System.Collections;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;

namespace Client.Script;

/// <summary>Checks every fifth frame which of the scripts' waits have ended.</summary>
sealed class LuaWaitSecondsHelper : Behaviour
{
    protected override void Step()
    {
        if (Clock.Frame % 5 == 0) LuaWaitSeconds.CheckWait();
    }

    public void CheckForEndOfFrame() => StartRoutine(CheckAfterDrawing());

    static IEnumerator CheckAfterDrawing()
    {
        yield return Wait.EndOfFrame;
        LuaWaitSeconds.CheckWait();
    }
}
