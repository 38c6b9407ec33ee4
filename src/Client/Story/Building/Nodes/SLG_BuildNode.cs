using System.Numerics;
using Engine.Objects;

namespace Client.Story.Building.Nodes;

/// <summary>The player places a new building, and confirms or refuses. Only the port "BuildSuccess" sends the node's events.</summary>
sealed class SLG_BuildNode : SLG_Node
{
    const string BuildSuccess = "BuildSuccess", BuildFail = "BuildFail";

    /// <summary>The building, while it is being placed.</summary>
    SceneEventListener2? eventlistener;

    [Setting] public SceneObject? BuildPrefab { get; set; }
    [Setting] public int BuildingId { get; set; }

    /// <summary>Where the building first appears, as x and z.</summary>
    [Setting] public Vector2 BuildPos { get; set; }

    public override IEnumerable<string> Ports => [BuildSuccess, BuildFail];

    public override void Reset()
    {
        if (eventlistener == null) return;
        eventlistener.Remove();
        Game.StopShowGrid();
    }

    protected override bool TryBegin()
    {
        if (SLG_Ground.instance is not { } ground) return false;
        eventlistener = Create(BuildPrefab, ground.BuildingRoot);
        if (eventlistener == null) return true;
        eventlistener.BuildingId = BuildingId;
        eventlistener.SetCenterPos(BuildPos.X, BuildPos.Y);
        eventlistener.SetCurOperation(OperationType.建造);
        Game.StartShowGrid();
        eventlistener.LoadBuildUI(Confirm, Refuse);
        return true;
    }

    void Confirm()
    {
        var building = eventlistener!;
        building.SetCenterPos(building.Transform.Position.X, building.Transform.Position.Z);
        building.SetCurOperation(OperationType.无);
        Game.RegisterObject(building.BuildingId, building.SceneObject);
        TakeBranch(BuildSuccess);
        Send();
    }

    void Refuse()
    {
        eventlistener!.Remove();
        TakeBranch(BuildFail);
    }

    void TakeBranch(string port)
    {
        eventlistener = null;
        Game.StopShowGrid();
        LeadOn(port);
    }
}
