using System.Collections;
using Engine.Objects;
using Engine.Routines;

namespace ZV.NetSelection;

/// <summary>Measures the end points again and again.</summary>
sealed class NetSelectionHelper : Behaviour
{
    protected override void FirstStep() => StartRoutine(CheckNetWork());

    static IEnumerator CheckNetWork()
    {
        var wait = Wait.Seconds(NetSelectionMgr.m_config.m_interval);
        while (true)
        {
            NetSelectionMgr.StartPass();
            yield return wait;
        }
    }
}
