namespace ZorvGame;

/// <summary>The map of a card battle.</summary>
sealed partial class CPVPMap : CMap
{
    public FGBattleInput? Input { get; set; }

    public override bool IsAutoSkill() => true;

    public override bool IsCardMap() => true;
}
