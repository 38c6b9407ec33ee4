using System.Numerics;

namespace ZorvGame;

/// <summary>Stands between the fight game and the rest of the client, and gives battle code shortcuts to the tables.</summary>
static partial class CGlobalCommonMgr
{
    /// <summary>The start message that waits for the next fixed step, or null.</summary>
    public static FspPlayerData? startMsg;

    public static AutoFightEnum AutoFightStatus;

    // Copied from the last start request, for the battle map.
    public static bool earlyCallback;
    public static Vector3 cameraOffset;

    /// <summary>Whether the fight game runs by itself: in its standalone scene or in an editor.</summary>
    public static bool IsOnlyFightGame() => Client.Inst() is { isFightScene: true } || EditClient.Instance != null;

    public static bool IsCustomShotMapId() => CMapMgr.Get()?.m_sceneId == BattleIds.CustomShotMap;
}
