namespace ZorvGame;

/// <summary>Summons one monster at or near a fixed point, given in world units. Its second parameter, a count, is ignored.</summary>
sealed class CImpact016 : CImpactLogic
{
    const int MonsterId = 0, Posx = 2, Posy = 3;

    public override void onActive(CImpact impact, CCreature me)
    {
        if (BattleTables.Monster(impact.GetImpactParam(MonsterId)) is not { } row) return;
        var pos = new Vector2d(impact.GetImpactParam(Posx), impact.GetImpactParam(Posy)) * 2;
        me.Map.CreateMonster(row.ID, me.Map.FreePosNear(pos), 0, length: row.Length, width: row.Width);
    }
}
