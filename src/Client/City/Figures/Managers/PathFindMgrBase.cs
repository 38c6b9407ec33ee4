using System.Collections;
using Client.City.Figures.Records;
using Client.Common;

namespace Client.City.Figures.Managers;

/// <summary>
/// The managers of the group "CityPathFindMgr", which take their grid as JSON records. Figures send their own requests to "MainCityNpc", so
/// these managers' wanderers stop after one walk unless a script passes the requests on.
/// </summary>
abstract class PathFindMgrBase : WalkMgr
{
    protected override string Group => "CityPathFindMgr";

    protected override (string Action, Callback<Hashtable> Handler)[] Actions =>
        [("action_init_grid_basic_info", InitBasicGridInfo), ("action_update_grid_info", UpdateGridInfo), .. base.Actions];

    /// <summary>"str" is a BasicNpcGridInfo.</summary>
    public void InitBasicGridInfo(Hashtable param) =>
        LoadGrid(() => Read<BasicNpcGridInfo>(param), (record, _) => (record.can_walk == 0, false));

    /// <summary>"str" is a UserNpcGridInfo.</summary>
    public void UpdateGridInfo(Hashtable param)
    {
        if (LoadedGrid == null || new WalkRequest(param).IsEmptyList(nameof(UserNpcGridInfo.grid_id_list))) return;
        foreach (var cell in Read<UserNpcGridInfo>(param).grid_id_list) SetWall(cell.id, cell.status == 0);
    }

    static T Read<T>(Hashtable param) where T : class => RecordReader.Read<T>(param["str"] as string ?? "");
}
