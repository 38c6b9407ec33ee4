using Engine.Objects;

namespace ZorvGame;

/// <summary>The host of the map and skill editors.</summary>
sealed class EditClient : Behaviour
{
    /// <summary>Null outside the editors.</summary>
    public static EditClient? Instance { get; private set; }

    /// <summary>The map shows the cells of its grid.</summary>
    [Setting] public bool showCell = true;

    public ProcedureType Procedure { get; set; }

    public void OnMapLoaded() => FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.EditClient_OnMapLoaded);
}
