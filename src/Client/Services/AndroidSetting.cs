using Engine.Devices;

namespace Client.Services;

static class AndroidSetting
{
    /// The advertising id: a GUID with its dashes, the same in every run.
    public static string GetIdfa() => Guid.Parse(DeviceFacts.Id).ToString();
}
