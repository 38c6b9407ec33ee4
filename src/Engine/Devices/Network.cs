using System.Net;
using System.Net.NetworkInformation;

namespace Engine.Devices;

public enum Reachability { None, Carrier, Local }

/// <summary>
/// Tracks how the device reaches the internet, and which addresses are its own. Both are cached, and refreshed when the system reports a
/// change. Thread-safe.
/// </summary>
public static class Network
{
    static readonly IPNetwork[] s_loopback = [IPNetwork.Parse("127.0.0.0/8"), IPNetwork.Parse("::1/128")];

    static volatile int s_reachability;
    static volatile IPNetwork[] s_own = s_loopback;

    static Network()
    {
        Refresh();
        try
        {
            NetworkChange.NetworkAddressChanged += static (_, _) => Refresh();
        }
        catch (NetworkInformationException)
        {
            // A sandbox may forbid this. What is known now then holds to the end.
        }
    }

    /// <summary>The current reachability. Only tests set it.</summary>
    public static Reachability Reachability
    {
        get => (Reachability)s_reachability;
        set => s_reachability = (int)value;
    }

    /// <summary>The addresses that lead to this computer itself. Only tests set them.</summary>
    public static IPNetwork[] Own
    {
        get => s_own;
        set => s_own = value;
    }

    /// <summary>Whether the address leads to this computer itself, which needs no network for that.</summary>
    public static bool IsOwn(IPAddress address) => Array.Exists(s_own, own => own.Contains(address));

    /// <summary>Asks the system anew.</summary>
    public static void Refresh()
    {
        var best = Reachability.None;
        List<IPNetwork> own = [.. s_loopback];
        try
        {
            foreach (var item in NetworkInterface.GetAllNetworkInterfaces())
            {
                var addresses = item.GetIPProperties().UnicastAddresses;
                own.AddRange(addresses.Select(info => new IPNetwork(info.Address, info.Address.GetAddressBytes().Length * 8)));
                if (item.OperationalStatus is OperationalStatus.Down || item.NetworkInterfaceType is NetworkInterfaceType.Loopback
                    || addresses.Count == 0)
                    continue;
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
        s_own = [.. own];                       // first, for whoever looks at them because the other has changed
        s_reachability = (int)best;
    }
}
