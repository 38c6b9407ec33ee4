using System.Numerics;
using static ZorvGame.AIOperation;

namespace ZorvGame;

/// <summary>
/// A parsed row of the operation table. Operations are compared by identity, because each is also the key of the parallel group
/// that starts with it. One of the kind None only marks a group that starts with its event.
/// </summary>
sealed class Operation(AIOperation kind)
{
    public readonly AIOperation Kind = kind;

    /// <summary>In logic units.</summary>
    public Vector2 Point;

    // The first two parameters, each as a whole number and as a float.
    public int First, Second;
    public float Least, Most;

    // The angles of a patrol, in degrees.
    public int MinRandAngle, MaxRandAngle;

    public bool Sprints;

    /// <summary>The name of an animator's parameter.</summary>
    public string Name = "";

    /// <summary>The value for an animator's flag; null if the row gives no number.</summary>
    public bool? Flag;

    /// <summary>Null, with an error, for an unknown kind.</summary>
    public static Operation? Parse(PlayerAIOperationCSV row)
    {
        if (row.OperationType is not ((>= Time and <= RefreshMonsterAI) or StartParallel))
        {
            BattleLog.Error(
                $"PlayerAIOperationCSV类型为是实现{row.OperationType} (stage {row.StageId}, event {row.ListenEventId}); the row is skipped");
            return null;
        }
        return new Operation(row.OperationType)
        {
            Point = row.OperationType is MasterMove or SetPatrolOrigin ? ParsePoint(row.Para1) : default,
            First = CellText.ToInt(row.Para1),
            Second = CellText.ToInt(row.Para2),
            Least = CellText.ToFloat(row.Para1),
            Most = CellText.ToFloat(row.Para2),
            MinRandAngle = CellText.ToInt(row.Para3),
            MaxRandAngle = CellText.ToInt(row.Para4),
            Sprints = (CellText.AsInt(row.Para2) ?? 1) == 1,
            Name = row.Para1,
            Flag = CellText.AsInt(row.Para3) is { } value ? value == 1 : null,
        };
    }

    /// <summary>Turns "x;y;z" in world units into logic units.</summary>
    public static Vector2 ParsePoint(string text)
    {
        var world = StringCfgUtility.ParseVector3(text);
        return new Vector2(world.X, world.Z) * CMap.UnitsPerWorldUnit;
    }
}
