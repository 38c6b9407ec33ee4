using System.Collections;
using Engine.Objects;
using Engine.Routines;

namespace ZV.NetSelection;

/// <summary>Measures the end points at the configured interval.</summary>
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
