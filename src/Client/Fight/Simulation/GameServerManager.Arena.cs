/*
 * Turns a JSON request for a card battle into a start message. StartArena parses the text, then
 * runs each hero of both teams through ParseArenaHeroInput, which checks the hero's table row and
 * seat and builds his player record. The message is published, and the event raised, only after
 * both teams have passed.
 */
namespace ZorvGame;

// The scripts' request for a card battle.
sealed partial class GameServerManager
{
    /// <summary>
    /// Queues a start message for the next fixed step. A faulty request logs one error, starts nothing and returns false.
    /// The dictionaries give, by seat, the models that already stand on the field.
    /// </summary>
    public static bool StartArena(string inputJson, Dictionary<int, NewEntity>? left = null, Dictionary<int, NewEntity>? right = null)
    {
        if (FGBattleInput.Parse(inputJson) is not { } input) return false;
        var message = new FspPlayerData { input = input };
        var record = message.startParam;
        record.gameParam.mapId = BattleIds.CardMap;
        // Prepare seeds the battle's random numbers from this field, so it has to be filled before
        // the message is published.
        record.gameParam.randSeed = input.seed;
        // The attackers go first, and the || stops at the first faulty hero, so a second fault is
        // not logged.
        if (!AddTeam(input.atk_hero_list, true, left) || !AddTeam(input.def_hero_list, false, right)) return false;

        BattleOutput.Panels.CheckAutoAndAcceBtn();
        // The message is stored before the event goes out, so a handler that runs inside the
        // dispatch already finds it.
        CGlobalCommonMgr.startMsg = message;
        var request = new StartGamePara(BattleIds.CardMap) { seed = input.seed, LoadingType = FGLoadingType.None };
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.StartArena, request);
        return true;

        bool AddTeam(HeroInput[] team, bool isSelf, Dictionary<int, NewEntity>? entities)
        {
            foreach (var hero in team)
            {
                // The record's count before this hero is added becomes his userId; both teams
                // share the record.
                if (ParseArenaHeroInput(hero, isSelf, record.playerCount, entities) is not { } player) return false;
                record.Add(player);
            }
            return true;
        }
    }

    /// <summary>Null, with an error, for an unknown hero or seat.</summary>
    public static PlayerData? ParseArenaHeroInput(HeroInput hero, bool isSelf, int countId, Dictionary<int, NewEntity>? entities)
    {
        if (BattleTables.Hero(hero.id) is not { } row)
        {
            StartMessages.LogUnknownHero(hero.id);
            return null;
        }
        // The same battle_index leads to a different place for each side.
        var seats = isSelf ? PVPConst.PVP_SELF_POS_CONFIG : PVPConst.PVP_ENEMY_POS_CONFIG;
        if (!seats.TryGetValue(hero.battle_index, out var seat))
        {
            BattleLog.Error(
                $"The card battle can't start: hero {hero.id} has battle_index {hero.battle_index}; seats are 1 to "
                    + $"{PVPConst.MAX_ONE_SIDE}");
            return null;
        }
        // wCamp is the side he fights on, while CampId is the troop type. playerEnt stays null if
        // no model was passed for the seat.
        return new PlayerData
        {
            userId = countId,
            occ = hero.id,
            nHeadIconID = 1,
            bRobot = true,
            wCamp = (ushort)(isSelf ? CCreature.PlayerSide : CCreature.EnemySide),
            szName = NameField.From(row.Name),
            starNum = hero.star,
            curLevel = hero.level,
            mIndex = hero.battle_index,
            battleIndex = hero.battle_index,
            skillLv = hero.skill_lv,
            startHPPer = FixedMath.One,
            StartPos = seat,
            startDir = isSelf ? PVPConst.BATTLE_FIELD_DIR : PVPConst.ENEMY_BATTLE_FIELD_DIR,
            force = hero.force,
            CampId = hero.camp,
            playerEnt = entities?.GetValueOrDefault(hero.battle_index),
            propInput = hero.prop_list,
        };
    }
}
