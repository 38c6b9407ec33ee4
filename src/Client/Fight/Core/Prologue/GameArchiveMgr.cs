using Client.Data;
using Client.Presentation.Quality;
using Engine;
using static ZorvGame.GameArchiveNode;

namespace ZorvGame;

/// <summary>
/// The prologue's save point. It is stored in the preferences together with its user's id, and counts only for that user.
/// </summary>
sealed class GameArchiveMgr : ServerSingleton<GameArchiveMgr>
{
    public const string GameArchiveNodeName = "GameArchiveNode", GameUID = "GameUID";

    /// <summary>The nodes that the A/B panel offers, by prologue variant.</summary>
    internal static readonly Dictionary<int, int[]> VersionNodes =
        Enumerable.Range(-1, 3).ToDictionary(variant => variant,
            _ => Enumerable.Range((int)Stage3_Timeline1, (int)CangKuJiaoTan_End).ToArray());

    /// <summary>Whether the save point is stored and restored.</summary>
    public bool EnableGameArchive { get; set; }

    public GameArchiveNode CurGameArchiveNode { get; set; }

    /// <summary>Where the next start of the prologue resumes.</summary>
    public GameArchiveNode TargetLoadGameArchiveNode { get; set; }

    /// <summary>How many times a saved prologue state has been loaded in this run.</summary>
    public int LoadCount { get; set; }

    public override void Init()
    {
        LoadCount = 0;
        EnableArchive(EnableGameArchive);
    }

    public void EnableArchive(bool on)
    {
        EnableGameArchive = on;
        TargetLoadGameArchiveNode = on ? ReadGameArchiveNodeFromCache() : None;
    }

    public GameArchiveNode ReadGameArchiveNodeFromCache() =>
        Preferences.GetInt(GameUID) == UtilUserData.GetUserId() ? (GameArchiveNode)Preferences.GetInt(GameArchiveNodeName) : None;

    public void SetArchiveNode(GameArchiveNode node)
    {
        CurGameArchiveNode = node;
        TargetLoadGameArchiveNode = node;
        if (!EnableGameArchive) return;
        Preferences.Set(GameArchiveNodeName, (int)node);
        SetUID();
    }

    public void SetUID() => Preferences.Set(GameUID, UtilUserData.GetUserId());

    public static void ClearGameArchive()
    {
        Preferences.Set(GameArchiveNodeName, (int)None);
        Preferences.Set(GameUID, -1);
    }

    public void Load() => Load(TargetLoadGameArchiveNode);

    /// <summary>Starts the default stage at this node.</summary>
    public void Load(GameArchiveNode node)
    {
        TargetLoadGameArchiveNode = node;
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.StartArchive,
            NewGameArchiveInfo(Client.Inst()!.m_DefaultStageId, node < EnterSLG1));
    }

    internal static GameArchiveLoadInfo NewGameArchiveInfo(int mapId, bool containFight) => new(mapId, 0, containFight);

    public void OnLoaded()
    {
        TargetLoadGameArchiveNode = None;
        AddLoadCount();
    }

    public void AddLoadCount() => LoadCount++;

    /// <summary>Plays the three cutscenes that lead from the prologue's battle to the city.</summary>
    public void PlayStage3_Timeline2() => Play(Stage3_Timeline2, 1003, () =>
    {
        Play(Stage3_Timeline3, 1008, () => Play(Stage3_Timeline4, 1017, () =>
        {
            CGlobalCommonMgr.SwitchGameScene(isSLG: true);
            SetArchiveNode(EnterSLG1);
        }));
        if (DeviceManager.IsHighLevel() && CurGameArchiveNode == Stage3_Timeline3) SceneMgr.SetFog(new Color(0.73f, 0.76f, 0.84f), 10, 450);
    });

    /// <summary>Plays the talk in the tavern, and goes back to the city.</summary>
    public void Play_JiuGuanJiaoTan() => TimelineManager.Instance.PlayTimeLine(1018, () =>
    {
        SetArchiveNode(CangKuJiaoTan_End);
        CGlobalCommonMgr.SwitchGameScene(isSLG: true);
        UtilFGNotifyLua.NotifyLua(EnumFGNotifyLuaKey.user, EnumFGNotifyLuaAction.action_guidetolua, "172");
    }, isSLG: false);

    void Play(GameArchiveNode node, int timelineId, Action then)
    {
        SetArchiveNode(node);
        TimelineManager.Instance.PlayTimeLine(timelineId, then, isSLG: false);
    }
}
