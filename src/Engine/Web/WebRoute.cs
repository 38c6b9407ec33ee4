using System.Net;
using Engine.Devices;

namespace Engine.Web;

/// <summary>
/// The program's way into the web: through the user's proxy if there is one, but never to this computer itself. A proxy would refuse that,
/// or look for the address on the machine that it runs on.
/// </summary>
public sealed class WebRoute : IWebProxy
{
    /// <summary>The credentials that the proxy asks for.</summary>
    public ICredentials? Credentials
    {
        get => HttpClient.DefaultProxy.Credentials;
        set => HttpClient.DefaultProxy.Credentials = value;
    }

    /// <summary>A client for many requests, which takes this way.</summary>
    /// <param name="timeout">For a whole request.</param>
    public static HttpClient Open(TimeSpan timeout)
    {
        var handler = new SocketsHttpHandler
        {
            Proxy = new WebRoute(),
            UseCookies = false,
            PooledConnectionLifetime = TimeSpan.FromMinutes(5),     // so that DNS changes are picked up
        };
        return new HttpClient(handler) { Timeout = timeout };
    }

    public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host)
        || (IPAddress.TryParse(host.Host, out var address)
            ? Network.IsOwn(address)
            : host.Host.Equals(Dns.GetHostName(), StringComparison.OrdinalIgnoreCase));
}
