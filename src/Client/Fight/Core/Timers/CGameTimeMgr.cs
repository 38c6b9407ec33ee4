namespace ZorvGame;

/// <summary>Timers in scaled seconds, advanced every frame. They are for presentation, such as cutscenes.</summary>
sealed class CGameTimeMgr : TimerRegistry<CGameTimeMgr, CGameTimeEvent, float>
{
    public override void Update(float fTime, float fDTime) => Step(fDTime);
}
