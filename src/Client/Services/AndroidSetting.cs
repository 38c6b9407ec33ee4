using Engine.Devices;

namespace Client.Services;

static class AndroidSetting
{
    /// <summary>The advertising id: a GUID with its dashes, the same in every run.</summary>
    public static string GetIdfa() => Guid.Parse(DeviceFacts.Id).ToString();
}
