using System.Net.NetworkInformation;

namespace Engine.Devices;

public enum Reachability { None, Carrier, Local }

/// <summary>How the device reaches the internet. Read anew only when the system says that something changed. Usable from any thread.</summary>
public static class Network
{
    static volatile int s_reachability;

    static Network()
    {
        Refresh();
        NetworkChange.NetworkAddressChanged += static (_, _) => Refresh();
    }

    /// <summary>Only tests set it.</summary>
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
                if (item.OperationalStatus is OperationalStatus.Down || item.NetworkInterfaceType is NetworkInterfaceType.Loopback) continue;
                if (item.GetIPProperties().UnicastAddresses.Count == 0) continue;
                var kind = item.NetworkInterfaceType is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2 ? Reachability.Carrier : Reachability.Local;
                if (kind > best) best = kind;
            }
        }
        catch (NetworkInformationException)
        {
            best = Reachability.Local;          // the system doesn't tell: let whoever connects find out
        }
        s_reachability = (int)best;
    }
}
