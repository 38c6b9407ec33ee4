namespace ZorvGame;

/// <summary>The command roots by id.</summary>
sealed class CmdRootSinkMgr : ServerSingleton<CmdRootSinkMgr>
{
    readonly Dictionary<int, CmdRootBase> dicCmdRoot = [];

    public override void Init()
    {
        foreach (var root in (CmdRootBase[])[CmdRootManager.Instance, CmdRootFsp.Instance]) dicCmdRoot[root.GetRootId()] = root;
    }

    public CmdRootBase? getCmdRootById(int rootId) => dicCmdRoot.GetValueOrDefault(rootId);
}
