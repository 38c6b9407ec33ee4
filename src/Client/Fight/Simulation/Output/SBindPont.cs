namespace ZorvGame;

/// <summary>The points of a model at which effects are attached.</summary>
static class SBindPont
{
    public enum eBindType
    {
        Attack = 1,
        Blood,
        Hit,
        Shadow,
        Shoot,
        CreaturePos,
        CreatureHeadPos,
        Head,
        Chest,
        Origin,
        LRHand,
        ATTACK02_R,
        RightHand,
        ATTACK01_L,
        DANTOU_01,
        DANTOU_02,
    }

    /// <summary>The bone names by bind type. Shoot shares the bone of Blood, and the creature's own two positions are no bones.</summary>
    static readonly string?[] s_bones =
    [
        null, "r_attack01", "blood", "hit", "Root", "blood", null, null, "m_head", "chest", "origin",
        "m_left_hand", "r_attack02", "m_right_hand", "l_attack01", "dantou01", "dantou02",
    ];

    public static string? GetBindPont(int type) => (uint)type < (uint)s_bones.Length ? s_bones[type] : null;

    public static string? GetBindPont(eBindType type) => GetBindPont((int)type);
}
