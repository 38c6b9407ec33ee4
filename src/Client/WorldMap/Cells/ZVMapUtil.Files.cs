using System.Globalization;
using Client.Common.Json;
using Client.Resources;
using Client.Resources.Pools;
using Engine.Content;

namespace Client.WorldMap.Cells;

// The map's data files, whose formats belong to the scripts. Each call reads its file again, and never asks for a download.
// A missing text is empty, and missing bytes are null.
static partial class ZVMapUtil
{
    const string DataPackage = "static_files";

    static readonly List<string> s_sample_name_list = [];
    static readonly List<byte[]?> s_sample_bytes_list = [];

    /// <summary>The block sample that GetSampleBytes selected last.</summary>
    public static byte[]? bytes;

    public static string GetMapDataText(string path) => Load.ForceLoadFile(DataPackage, path + ".txt");

    internal static string GetMapDataPath(string path) => AssetUpdateManager.GetAssetLoadFullPath(DataPackage, path + ".txt");

    public static string GetMapAreaData(string file) => GetMapDataText(file);
    public static string GetVillagePosData(int id) => GetMapDataText("village_pos_data_" + id);
    public static string GetExploreCampPosData(int id) => GetMapDataText("explore_camp_pos_data_" + id);
    public static string GetTreasureMapPosData(int id) => GetMapDataText("treasure_map_pos_data_" + id);
    public static string GetSupplyPointPosData(int id) => GetMapDataText("supply_point_pos_data_" + id);
    public static string GetBarrierPosData(int id) => GetMapDataText("border_checkpoint_pos_data_" + id);
    public static string GetHolyLandPosData(int id) => GetMapDataText("holy_land_pos_data_" + id);
    public static string GetProvinceData(int id) => GetMapDataText("province_center_" + id);
    public static string GetCavePosData(int id) => GetMapDataText("cave_pos_data_" + id);
    public static string GetMidAreaData(int id) => GetMapDataText("mid_area_data_" + id);
    public static string GetOutAreaData(int id) => GetMapDataText("out_area_data_" + id);

    public static byte[]? GetLandData(string path) => Load.ForceLoadBytes(DataPackage, path + ".bytes");
    public static byte[]? GetMidLandData(int id) => GetLandData("mid_data_" + id);
    public static byte[]? GetOutLandData(int id) => GetLandData("out_data_" + id);

    /// <summary>The bytes of a text asset in the pool "MapData"; null if it can't be loaded at once.</summary>
    public static byte[]? GetMapDataByte(string path)
    {
        byte[]? data = null;
        ResMgr.LoadMapData(path, asset => data = (asset as TextAsset)?.Bytes);
        return data;
    }

    public static byte[]? GetExpeditionMidLandData(string id) => GetMapDataByte("MapData/Expedition/BlockData/mid_data_" + id);
    public static byte[]? GetExpeditionOutLandData(string id) => GetMapDataByte("MapData/Expedition/BlockData/out_data_" + id);
    public static byte[]? GetMapLandData(string id) => GetMapDataByte("MapData/" + id);

    /// <summary>Appends the block samples that a JSON array names.</summary>
    public static void InitSamples(string dataconfig)
    {
        if (new JSONObject(dataconfig) is not { IsArray: true } names) return;
        foreach (var name in names.AsArray)
        {
            s_sample_bytes_list.Add(new Load("blocksample", name.AsString() + ".bytes", is_syn: true).bytes);
            s_sample_name_list.Add(name.AsString());
        }
    }

    /// <summary>Puts a sample into `bytes` and returns the number in its name, or -1 if there is no such sample.</summary>
    public static int GetSampleBytes(int idx)
    {
        var exists = (uint)idx < (uint)s_sample_name_list.Count;
        bytes = exists ? s_sample_bytes_list[idx] : null;
        return exists ? int.Parse(s_sample_name_list[idx].Replace("BlockData", ""), CultureInfo.InvariantCulture) : -1;
    }

    public static void ReleaseSampleBytes()
    {
        s_sample_name_list.Clear();
        s_sample_bytes_list.Clear();
    }
}
