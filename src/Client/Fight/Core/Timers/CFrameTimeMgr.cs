namespace ZorvGame;

/// <summary>
/// Timers in milliseconds of battle time. Each fixed step advances them, and so does each logic frame of a running battle:
/// during a battle they therefore run at twice their speed.
/// </summary>
sealed class CFrameTimeMgr : TimerRegistry<CFrameTimeMgr, CFrameEvent, int>
{
    public const int StepMilliseconds = EGameFSP.clientFrameMsTime;

    public override void FixedUpdate() => Step(StepMilliseconds);
}
