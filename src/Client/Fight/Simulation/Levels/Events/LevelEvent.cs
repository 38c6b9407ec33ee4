/*
 * Carries out one row of the event table: a spawn, a timeline, a tip, a caption, or a switch on
 * monsters or map areas. GameEventMgr makes one for each firing and calls SendEvent, where Run
 * picks the effect by the row's type. If Run returns a spawn group, that group reports completion
 * with the serial number; otherwise SendEvent does.
 */
namespace ZorvGame;

/// <summary>One firing of a level event. A faulty row logs one error and counts as complete, so that the level goes on.</summary>
readonly struct LevelEvent(GameEventCSV row, int serial, int shotId, Action<int>? onComplete)
{
    const string Tag = "GameEvent";
    const int CaptionTime = 4000;

    static FG_EventSystemMgr Bus => FG_EventSystemMgr.Instance;

    public void SendEvent()
    {
        // A started group calls the callback itself; a second call here would count the event
        // twice in GameShot. The bus event below goes out in either case, even for a faulty row.
        if (Run() == null) onComplete?.Invoke(serial);
        Bus.DispatchEvent(FG_GameEvent.EventID, Boxed.Of(row.Id));
    }

    /// <summary>Returns the spawn group that the event has started, if any. That group calls onComplete when it ends.</summary>
    SpawnGroup? Run()
    {
        // A failed guard has already logged its error; the row then matches no other case and ends
        // at null, which completes it. A type without a case ends there too, but silently.
        switch (row.GameEventType)
        {
            case GameEventType.TestEvent when Text(0) is { } text:
                BattleLog.Error($"触发了测试事件 事件id={row.Id}  {text}");
                break;
            case GameEventType.SpawnMonster when Number() is { } spawnId:
                return Spawn(spawnId);
            case GameEventType.ExpeditionSpawnMonster when Number() is { } spawnId:
                return SpawnForExpedition(spawnId);
            case GameEventType.PlayTimeline when Text(0) is { } timeline:
                Bus.DispatchEvent(FG_GameEvent.PlayTimeline, Boxed.Of(CellText.ToInt(timeline)));
                CPlayerMgr.StopPlayerAction();
                break;
            case GameEventType.ShowMapAreaObj when Text(0) is { } area:
                ShowArea(area);
                break;
            case GameEventType.StopBossAI when Number() is { } stop:
                CMonsterMgr.StopBossAI(stop == 1);
                break;
            case GameEventType.MonsterAiActive when Text(1) is { } shot:
                // Text(1) succeeds only with two or more parameters, so index 0 can be read. A
                // malformed flag or shot id leaves the monsters as they are.
                if (bool.TryParse(row.EventParas[0], out var pause) && CellText.AsInt(shot) is { } id)
                    CMonsterMgr.PauseMonsterAiByShot(pause, id);
                break;
            case GameEventType.SceneEvent:
                Debuger.LogError(" ", "已经被删除");
                break;
            case GameEventType.ShowTips when Text(0) is { } tip:
                Bus.DispatchEvent(FG_GameEvent.ShowTips, tip);
                break;
            case GameEventType.ShowCaption when Text(0) is { } caption:
                BattleOutput.Panels.ShowCaption(caption, CaptionTime);
                break;
        }
        return null;
    }

    SpawnGroup? Spawn(int spawnId)
    {
        if (SpawnMgr.FindRow(row.StageId, spawnId) is not { } spawner) return null;
        // Exactly 1 monster needs no group: it appears now, without the row's SpawnDelay, and the
        // event completes at once. A count of 3 makes a group that reports when it ends. The two
        // records take stage and shot in opposite order.
        if (spawner.MonsterNumber != 1) return SpawnMgr.Instance.SpawnGroup(new(spawnId, shotId, row.StageId, serial), onComplete);
        SpawnMgr.SpawnMonsterByType(new(spawnId, row.StageId, shotId, PauseAi: spawner.IsPauseAi), (SpawnType)spawner.SpawnType);
        return null;
    }

    SpawnGroup? SpawnForExpedition(int spawnId)
    {
        // The strength id stands in for the stage id, also in the records below:
        // CreateExpeditionGroup looks up its row by the record's StageId.
        var strengthId = ExpeditionInfo.GetStrengthID();
        if (ExpeditionConfigHelper.GetSpawnData(strengthId, spawnId) is not { } strength) return null;
        if (strength.SpawnCount != 1) return SpawnMgr.Instance.SpawnExpeditionGroup(new(spawnId, shotId, strengthId, serial), onComplete);
        ExpeditionMonsterFactory.CreateMonsterWithMapStrengthData(strength,
            new SpawnMonsterInfo(spawnId, strengthId, shotId, PauseAi: strength.IsPauseAi));
        return null;
    }

    void ShowArea(string areaText)
    {
        // Stays true if the row has only an area id: "12" alone shows area 12, "12" with "false"
        // hides it, and "12" with "x" only logs an error.
        var show = true;
        if (CellText.AsInt(areaText) is not { } areaId) Debuger.LogError(Tag, "事件参数错误 不是整数");
        else if (CMapAreaObjMgr.GetByDataType(areaId) is not { } area) Debuger.LogError(Tag, "不存在对应的区域Id {0}", areaId);
        else if (row.EventParas is [_, var flag, ..] && !bool.TryParse(flag, out show)) Debuger.LogError(Tag, "展示区域参数错误 {0}", flag);
        else
        {
            area.SetShow(show);
            Bus.DispatchEvent(FG_GameEvent.MapAreaGuard, new[] { Boxed.Of(show), area });
        }
    }

    /// <summary>Null, with an error, if the row has too few parameters.</summary>
    string? Text(int index)
    {
        if (index < row.EventParas.Length) return row.EventParas[index];
        BattleLog.Error(
            $"Event {row.Id} of stage {row.StageId} does nothing: {row.GameEventType} lacks parameter {index + 1} in CsvGameEventCfg");
        return null;
    }

    /// <summary>The first parameter. Null, with an error, if it is missing or no number.</summary>
    int? Number()
    {
        if (Text(0) is not { } text) return null;
        var number = CellText.AsInt(text);
        if (number == null)
            BattleLog.Error(
                $"Event {row.Id} of stage {row.StageId} does nothing: its parameter '{text}' in CsvGameEventCfg must be a number");
        return number;
    }
}
