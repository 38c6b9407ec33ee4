namespace ZorvGame;

/// <summary>The constants of the card battle.</summary>
static class PVPConst
{
    public const int Version = 0;
    public const int MS_WIN_ANIM_DELAY = 5000;

    /// <summary>The time limit in seconds. MAX_FRAME_COUNT is the same limit in logic frames.</summary>
    public const int MAX_BATTLE_TIME = 90;
    public const int MAX_FRAME_COUNT = 1407;
    public const int BATTLE_FIELD_DIR = 45;
    public const int ENEMY_BATTLE_FIELD_DIR = 225;
    public const int MAX_ONE_SIDE = 5;

    /// <summary>The start position of each seat on the player's side.</summary>
    public static readonly IReadOnlyDictionary<int, Vector2d> PVP_SELF_POS_CONFIG =
        Seats((14428, 20452), (20452, 14428), (8319, 20368), (14343, 14343), (20368, 8319));

    public static readonly IReadOnlyDictionary<int, Vector2d> PVP_ENEMY_POS_CONFIG =
        Seats((21768, 27792), (27792, 21768), (21853, 33902), (27877, 27877), (33902, 21853));

    /// <summary>The version of the battle's numbers. Client and server get the same result only if their versions match.</summary>
    public static int NumericalBattleVersion => (int)BattleTables.Factor(BattleIds.BattleVersionFactor);

    static Dictionary<int, Vector2d> Seats(params (long X, long Y)[] thousandths) =>
        thousandths.Index().ToDictionary(
            seat => seat.Index + 1,
            seat => new Vector2d(FixedMath.Create(seat.Item.X, 1000), FixedMath.Create(seat.Item.Y, 1000)));
}
