namespace ZorvGame;

/// <summary>A point of a model at which effects are attached.</summary>
sealed partial class SBindPont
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
}
