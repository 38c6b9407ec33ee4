using Client.Common.Containers;

namespace ZorvGame;

/// <summary>The operations of one stage, by the level event that starts them.</summary>
sealed class OperationScript
{
    /// <summary>The operations that run one after the other.</summary>
    public readonly Dictionary<int, List<Operation>> QueueOperationConfig = [];

    /// <summary>The parallel groups, each under the serial operation above it in the table, or under a marker if there is none.</summary>
    public readonly Dictionary<int, Dictionary<Operation, List<Operation>>> ParallelQueueOperationConfig = [];

    /// <summary>Where the fight begins: the point of the first row for event 0.</summary>
    public Vector2d? StartMoveTargetPos { get; private set; }

    public static OperationScript ParseAICfg(int stageId)
    {
        var script = new OperationScript();
        var lastEvent = 0;
        var leader = new Operation(AIOperation.None);
        foreach (var row in BattleTables.Operations(stageId))
        {
            var eventId = row.ListenEventId;
            if (eventId != lastEvent)
            {
                lastEvent = eventId;
                leader = new Operation(AIOperation.None);
            }
            if (eventId == 0)
            {
                var start = Operation.ParsePoint(row.Para1);
                script.StartMoveTargetPos ??= new Vector2d(start.X, start.Y);
            }
            else if (Operation.Parse(row) is not { } operation) continue;
            else if (row.IsQueue || operation.Kind == AIOperation.StartParallel)
            {
                leader = operation;
                script.QueueOperationConfig.GetOrCreate(eventId).Add(operation);
            }
            else script.ParallelQueueOperationConfig.GetOrCreate(eventId).GetOrCreate(leader).Add(operation);
        }
        return script;
    }
}
