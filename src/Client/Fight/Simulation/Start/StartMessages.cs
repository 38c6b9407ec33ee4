namespace ZorvGame;

/// <summary>Turns a request for a battle into the message that starts it.</summary>
static class StartMessages
{
    /// <summary>
    /// The first living carry of the team is the controlled hero; without one, the first living hero is, and there must be one. Outside
    /// card battles this also writes each hero's place in the formation into his table row, where the start and the companion AI read it.
    /// </summary>
    public static FspPlayerData For(StartGamePara request, int defaultMapId = 1)
    {
        var message = new FspPlayerData();
        var game = message.startParam.gameParam;
        game.authId = 1;
        game.mapId = request.m_sceneId < 1 ? defaultMapId : request.m_sceneId;
        game.randSeed = request.seed;
        game.bPlayerLockHP = request.PlayerLockHP;

        var team = request.m_HeroPara is { Count: > 0 } given ? given : [DefaultHero()];
        var isCardBattle = UtilFGNotifyLua.tpsBattleType == EnumTPSBattleType.PVP;
        var living = team.FindAll(static hero => hero.IsAlive);
        var controlled = living.Find(static hero => (eFollow)hero.HeroType == eFollow.eCombat_Carry) ?? living[0];
        var carries = 0;
        foreach (var hero in team)
        {
            if (BattleTables.Hero(hero.HeroId) == null) LogUnknownHero(hero.HeroId);
            var player = Describe(hero);
            if (!isCardBattle)
            {
                player.bRobot = hero != controlled;
                if (hero == controlled) player.userId = CMasterData.Instance.GetPropNum(CreatureProp.CREATURE_PROPID_ACTORID);
                var role = (eFollow)hero.HeroType;
                var isCarry = role == eFollow.eCombat_Carry;
                var place = CombatConst.FollowPosConfig(role).ElementAtOrDefault(isCarry ? carries : 0);
                if (isCarry) carries++;
                BattleTables.Hero(player.occ)?.FollowPos1 = place;
            }
            message.startParam.Add(player);
        }
        return message;
    }

    /// <summary>The hero id itself if it has a row, else that of the fallback hero.</summary>
    public static int GetValidOcc(int occ)
    {
        if (BattleTables.Hero(occ) != null) return occ;
        Debuger.LogError("GetValidOcc", "occ不存在: {0}", occ);
        return BattleIds.FallbackHero;
    }

    public static void LogUnknownHero(int heroId) => BattleLog.Error($"ClientInit  传入的英雄id不存在:{heroId}");

    static StartHeroPara DefaultHero() =>
        new(BattleIds.DefaultHero, 1, 0, (int)eFollow.eCombat_Carry, [1, 0, 0, 0, 0, 0], FixedMath.One, 0, EnumValueType.Value);

    static PlayerData Describe(StartHeroPara hero)
    {
        var heroId = GetValidOcc(hero.HeroId);
        return new PlayerData
        {
            userId = heroId,
            occ = heroId,
            nHeadIconID = 1,
            wCamp = hero.CampId,
            szName = NameField.From(BattleTables.Hero(heroId)?.Name),
            starNum = hero.StarNum,
            curLevel = hero.Level,
            mIndex = hero.HeroType - 1,
            skillLv = hero.SkillLv,
            startHPPer = hero.startHPPer,
            startEnergy = hero.startEnergy,
            startEnergyType = hero.startEnergyType,
            StartPos = hero.startPos,
            startDir = hero.startDir,
            battleIndex = hero.BattleIndex,
            force = hero.Force,
            propInput = hero.PropInput,
        };
    }
}
