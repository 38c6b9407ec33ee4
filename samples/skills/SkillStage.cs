using ZorvGame;

namespace Samples;

/// <summary>
/// A fresh battle on the cleared practice ground in which nobody acts by himself: a caster, five foes and four wounded friends. A hero's
/// foes are dummies and his friends the other heroes; for a monster it is the other way round.
/// </summary>
sealed class SkillStage
{
    public const int HeroCount = 5;

    const int PracticeGround = 20, Dummy = 2901;

    static readonly (string Name, int X, int Y)[] s_foes = [("near", 0, 5), ("side", 4, 6), ("behind", 0, -5), ("far", 0, 13),
        ("wing", -3, 15)];
    static readonly (string Name, int X, int Y)[] s_friends = [("first", -9, -4), ("second", 9, -4), ("third", -14, -10),
        ("fourth", 14, -10)];

    public SkillStage(int casterId)
    {
        // The first carry of a team is the controlled hero.
        var request = PlainBattle.Request(PracticeGround, [.. Enumerable.Range(1, HeroCount).OrderBy(id => id != casterId)]);
        request.m_HeroPara![0].HeroType = (int)eFollow.eCombat_Carry;
        PlainBattle.StartNow(request);
        PlainBattle.EnterPractice();
        var map = CMapMgr.Get()!;
        foreach (var placed in CMonsterMgr.All().Concat<CObject>(CMapAreaObjMgr.GetAreaObjDic().Values).ToArray()) map.Leave(placed);

        var isHero = casterId <= HeroCount;
        Queue<CCreature> heroes = new(CPlayerMgr.All());
        foreach (var hero in heroes) hero.SetPropNum(CreatureProp.CREATURE_PROPID_ENERGY, hero.GetEnergyMax() * 2 / 3);
        Caster = Place(("caster", 0, 0), isHero ? heroes.Dequeue() : map.CreateMonster(casterId, Centre, 0)!, Vector2d.up);
        foreach (var spot in s_foes) Place(spot, isHero ? NewDummy() : heroes.Dequeue(), CAlgoFP.CalcDir(new Vector2d(-spot.X, -spot.Y)));
        foreach (var (index, spot) in s_friends.Index())
        {
            var friend = Place(spot, isHero ? heroes.Dequeue() : NewDummy(), Vector2d.up);
            friend.SetHp(friend.GetMaxHP() * (index + 1) / 5);
            if (!isHero) friend.SetPropNum(CreatureProp.CREATURE_PROPID_RUNE_ATTACK, 10);
        }
        KeepStill();

        CCreature NewDummy() => map.CreateMonster(Dummy, Centre, 0)!;
    }

    public CCreature Caster { get; }

    public List<(string Name, CCreature Creature)> Members { get; } = [];

    public string CasterName => Caster is CMonster monster ? monster.m_monsterCsv.strRemark : Caster.m_name;

    static Vector2d Centre => new(80, 70);

    public CCreature this[string name] => Members.Find(member => member.Name == name).Creature;

    /// <summary>Pauses every AI but that of the controlled hero; call it again after a summon.</summary>
    public static void KeepStill()
    {
        CPlayerMgr.StopAllPlayerAI();
        foreach (var monster in CMonsterMgr.All()) monster.m_AiMonster?.IsPause = true;
    }

    /// <summary>
    /// Turns the caster to a foe and casts, as the battle controls and the AI do. A monster casts its death skill by dying.
    /// </summary>
    public void Use(int skillId, CCreature? foe)
    {
        var dir = foe == null ? Caster.m_dirPos : CAlgoFP.CalcDir(foe.m_curPos, Caster.m_curPos);
        Caster.SendRotationMessage(dir, isDirect: true);
        if (Caster is CPlayer hero) hero.PlayerUseSkill(skillId, foe);
        else if (skillId == ((CMonster)Caster).m_monsterCsv.DieSkill) Caster.KillSelf();
        else Caster.SendSkill(skillId, foe?.m_curPos ?? Caster.m_curPos, dir, foe);
    }

    CCreature Place((string Name, int X, int Y) spot, CCreature creature, Vector2d facing)
    {
        creature.SetPos(Centre + new Vector2d(spot.X, spot.Y));
        creature.SetDir(facing);
        Members.Add((spot.Name, creature));
        return creature;
    }
}
