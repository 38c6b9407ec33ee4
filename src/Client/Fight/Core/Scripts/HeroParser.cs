using static ZorvGame.eFollow;

namespace ZorvGame;

/// <summary>Reads the "hero_list" of a script's request for a battle.</summary>
static class HeroParser
{
    /// <summary>The roles that heroes without one get in turn.</summary>
    static readonly eFollow[] DefaultFuncTypeList = [eCombat_Carry, eCombat_Tank, eCombat_Sup, eCombat_Carry, eCombat_Carry];

    /// <summary>The short form of a building attack, in which every hero must have a role.</summary>
    public static List<StartHeroPara> ParseSimple(ScriptRequest request) =>
        [.. request["hero_list"].Items.Select(hero => Basics(hero, hero["m_hero_func_type"].Int))];

    /// <summary>The full form of an expedition.</summary>
    public static List<StartHeroPara> ParseHeroPara(ScriptRequest request)
    {
        // The request's energy is a whole amount for everybody; a hero's own is a share of his maximum.
        var energy = request.Find("energy")?.Int;
        var withoutRole = 0;
        List<StartHeroPara> team = [];
        foreach (var json in request["hero_list"].Items)
        {
            if (json.Find("m_hero_func_type")?.Int is not { } role)
            {
                role = (int)DefaultFuncTypeList[withoutRole % DefaultFuncTypeList.Length];
                withoutRole++;
            }
            var hero = Basics(json, role);
            hero.CampId = (ushort)(json.Find("m_camp_id")?.Int ?? 1);
            hero.startHPPer = Share(json.Find("hp")?.Int ?? CombatConst.NUMERICAL_RATIO);
            hero.startEnergy = energy is { } amount ? FixedMath.Create(amount) : Share(json.Find("energy")?.Int ?? 0);
            hero.startEnergyType = energy != null ? EnumValueType.Value : EnumValueType.Percent;
            if (json.Find("m_pos") is { } pos) hero.startPos = new Vector2d(pos["x"].Float, pos["y"].Float);
            hero.startDir = json.Find("m_dir")?.Int ?? 0;
            hero.BattleIndex = json.Find("m_battle_index")?.Int ?? 0;
            hero.Force = json.Find("m_force")?.Int ?? 0;
            hero.PropInput = json.Find("prop_input")?.Items.Select(Property).ToArray();
            team.Add(hero);
        }
        return team;
    }

    static StartHeroPara Basics(ScriptRequest hero, int role) => new()
    {
        HeroId = hero["m_id"].Int,
        Level = hero["m_level"].Int,
        StarNum = hero["m_star"].Int,
        HeroType = role,
        SkillLv = [.. hero["m_skill_lv"].Items.Select(level => level.Int)],
    };

    static PropInput Property(ScriptRequest json) => new()
    {
        prop = json.Find("prop")?.Int ?? 0,
        base_value = json.Find("base_value")?.Int ?? 0,
        ratio_value = json.Find("ratio_value")?.Int ?? 0,
    };

    static long Share(int tenThousandths) => tenThousandths * FixedMath.One / CombatConst.NUMERICAL_RATIO;
}
