using Client.App;

namespace Client.Services;

/// <summary>How much this device can do: decides about effects, frame rate and variants of assets.</summary>
static class DeviceManager
{
    public enum DeviceType { Low, Medium, High }

    static DeviceType Devicelevel;

    public static bool IsLowLevel() => Devicelevel == DeviceType.Low;

    public static bool IsMediumLevel() => Devicelevel == DeviceType.Medium;

    public static bool IsHighLevel() => Devicelevel == DeviceType.High;

    /// <summary>Takes the level from the settings; as long as scripts haven't decided, it is high.</summary>
    public static void SetDeviceLevel()
    {
        var level = ConfigUtil.GetIntField(ConfigType.DeviceType);
        Devicelevel = level < 0 ? DeviceType.High : (DeviceType)level;
    }
}
