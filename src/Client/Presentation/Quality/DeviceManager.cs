using Client.App;
using Client.Common;
using Client.Common.Json;
using Client.Resources.Pools;
using Engine;
using Engine.Devices;
using Engine.Drawing;
using Engine.Drawing.Pipeline;

namespace Client.Presentation.Quality;

/// <summary>
/// The device's performance level, by which others choose effects, frame rate, resolution and variants of assets.
/// Scripts decide the level and store it in the settings. Main thread only.
/// </summary>
static class DeviceManager
{
    public enum DeviceType { Low, Medium, High }

    /// <summary>The preference in which the developers' start menu keeps Const.DEVICE_TYPE_DEBUG.</summary>
    internal const string ForcedLevelPreference = "offline:device_type_debug_checkbox";

    // Values of Const.DEVICE_TYPE_DEBUG that aren't levels.
    internal const int NoChoice = -1, AutomaticAgain = -2;

    static DeviceType Devicelevel;
    static string gpuName = "", cpuName = "";
    static int cpuFrequency, memorySize;

    /// <summary>Where the greatest resolution is written. Null before Init; then nothing is written.</summary>
    public static PipelineSettings? URPAssets { get; set; }

    /// <summary>A level from the command line. It holds for the whole run, whatever is stored or reset.</summary>
    internal static DeviceType? HeldLevel { get; set; }

    public static void Init()
    {
        URPAssets = Graphics.Pipeline;
        Log.RoutineError("device", $"当前配置为{Devicelevel} 帧率：{Host.Window.FrameRate}");
        Log.RoutineError("device", $"是否支持拷贝纹理：{DeviceFacts.TextureCopies}");
    }

    // ---- the level

    public static bool IsLowLevel() => Devicelevel == DeviceType.Low;

    public static bool IsMediumLevel() => Devicelevel == DeviceType.Medium;

    public static bool IsHighLevel() => Devicelevel == DeviceType.High;

    public static DeviceType GetDeviceLevel() => Devicelevel;

    /// <summary>Takes the level from the settings; as long as scripts haven't decided, it is high.</summary>
    public static void SetDeviceLevel()
    {
        var level = ConfigUtil.GetIntField(ConfigType.DeviceType);
        Devicelevel = HeldLevel ?? (level < 0 ? DeviceType.High : (DeviceType)level);
    }

    /// <summary>Applies a level at once, without storing it.</summary>
    public static void ResetDeviceLevel(int level)
    {
        Devicelevel = HeldLevel ?? (DeviceType)level;
        ResMgr.InitResourceLevel();
        ZorvGame.Client.PerformanceSettings();
        DynamicSetRenderScale();
    }

    /// <summary>Stores the level that was chosen in the developers' start menu. It takes effect at the next start.</summary>
    public static void SetFakeDeviceLevel()
    {
        if (Const.IS_RELEASE) return;
        switch (Const.DEVICE_TYPE_DEBUG)
        {
            case >= (int)DeviceType.Low and <= (int)DeviceType.High:
                // No rule of the scripts is newer than this version, so they leave the level alone.
                ConfigUtil.ModifyField(ConfigType.DeviceConfigVersion, new JSONObject(int.MaxValue));
                ConfigUtil.ModifyField(ConfigType.DeviceType, new JSONObject(Const.DEVICE_TYPE_DEBUG));
                break;
            case AutomaticAgain:
                ConfigUtil.ModifyField(ConfigType.DeviceConfigVersion, new JSONObject(0));
                Const.DEVICE_TYPE_DEBUG = NoChoice;
                Preferences.Set(ForcedLevelPreference, NoChoice);
                break;
        }
    }

    // ---- resolution and frame rate

    /// <summary>Sets the greatest resolution and the multisampling that suit the level.</summary>
    public static void DynamicSetRenderScale()
    {
        if (URPAssets is not { } pipeline) return;
        pipeline.UseMaxResolution = true;
        pipeline.Samples = IsLowLevel() ? 1 : 4;
        (pipeline.MaxWidth, pipeline.MaxHeight) = IsLowLevel() || IsMediumLevel() ? (1280, 720) : (1920, 1080);
    }

    /// <summary>Sets the greatest width and height in pixels. One of them may be 0 for no limit; with both 0 nothing changes.</summary>
    public static void ResetRenderScale(int wValue, int hValue)
    {
        if (URPAssets is { } pipeline && (wValue > 0 || hValue > 0))
        {
            pipeline.MaxWidth = wValue;
            pipeline.MaxHeight = hValue;
        }
    }

    public static void ResetFrameRate(int frameRate)
    {
        if (!Const.IsSetFrameRateManually)
        {
            Const.FrameRate = frameRate;
            Host.Window.FrameRate = frameRate;
        }
    }

    /// <summary>Does nothing: only iOS has this switch.</summary>
    public static void ResetIOSResolutionOpen(bool isOpen) { }

    // ---- facts for displays and reports

    /// <summary>The graphics device's name without blanks and trade mark signs.</summary>
    public static string GetGPU()
    {
        if (gpuName == "") gpuName = DeviceFacts.GpuName.Replace("(TM)", "").Replace("™", "").Replace(" ", "");
        return gpuName;
    }

    public static string GetCPU()
    {
        if (cpuName == "") cpuName = Util.GetCPU();
        return cpuName;
    }

    /// <summary>In MHz.</summary>
    public static int GetCPUFrequency()
    {
        if (cpuFrequency <= 0) cpuFrequency = DeviceFacts.ProcessorFrequency;
        return cpuFrequency;
    }

    /// <summary>In MB.</summary>
    public static int GetMemorySize()
    {
        if (memorySize <= 0) memorySize = DeviceFacts.SystemMemory;
        return memorySize;
    }
}
