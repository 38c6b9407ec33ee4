using Client.App;

namespace Client.Services;

/// <summary>The device's performance level, which decides effects, frame rate and asset variants.</summary>
static class DeviceManager
{
    public enum DeviceType { Low, Medium, High }

    static DeviceType Devicelevel;

    public static bool IsLowLevel() => Devicelevel == DeviceType.Low;

    public static bool IsMediumLevel() => Devicelevel == DeviceType.Medium;

    public static bool IsHighLevel() => Devicelevel == DeviceType.High;

    /// <summary>Reads the level from the settings. It is High until scripts have stored one.</summary>
    public static void SetDeviceLevel()
    {
        var level = ConfigUtil.GetIntField(ConfigType.DeviceType);
        Devicelevel = level < 0 ? DeviceType.High : (DeviceType)level;
    }
}
