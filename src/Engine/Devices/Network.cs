using System.Net.NetworkInformation;

namespace Engine.Devices;

public enum Reachability { None, Carrier, Local }

/// <summary>
/// Tracks how the device reaches the internet. The value is cached, and refreshed when the system reports a change. Thread-safe.
/// </summary>
public static class Network
{
    static volatile int s_reachability;

    static Network()
    {
        Refresh();
        NetworkChange.NetworkAddressChanged += static (_, _) => Refresh();
    }

    /// <summary>The current reachability. Only tests set it.</summary>
    public static Reachability Reachability
    {
        get => (Reachability)s_reachability;
        set => s_reachability = (int)value;
    }

    static void Refresh()
    {
        var best = Reachability.None;
        try
        {
            foreach (var item in NetworkInterface.GetAllNetworkInterfaces())
            {
                if (item.OperationalStatus is OperationalStatus.Down || item.NetworkInterfaceType is NetworkInterfaceType.Loopback)
                    continue;
                if (item.GetIPProperties().UnicastAddresses.Count == 0) continue;
                var kind = item.NetworkInterfaceType is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2
                    ? Reachability.Carrier
                    : Reachability.Local;
                if (kind > best) best = kind;
            }
        }
        catch (NetworkInformationException)
        {
            best = Reachability.Local;          // unknown: assume a network and let the connect attempt decide
        }
        s_reachability = (int)best;
    }
}
