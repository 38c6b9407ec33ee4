using Client.Common;
using Client.Common.Files;
using Engine.Rays;

namespace Client.Script;

/// What scripts ask of device, build and process.
static partial class ZVUtil
{
    public static string GetPersistentDataPath() => Util.GetPersistentDataPath();

    /// How this build was made, as JSON.
    public static string GetBuildParamInfoStr() => CFileUtil.LoadDecryptString(Util.GetStreamingAssetsPath() + "config/build_param_info.txt");

    public static void SetAutoSimulation(bool on) => RayCast.AutoSimulation = on;
}
