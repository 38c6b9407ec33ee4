/*
 * Queries the network and the connection anew on each OnGui and draws one line for each, white if
 * good and red if not.
 */
using Client.Net;
using Engine;
using Engine.Devices;
using Engine.Objects;
using Engine.UI.Immediate;

namespace Client.Diagnostics.Overlays;

/// <summary>Shows the kind of network, and whether the game server is connected.</summary>
sealed class ShowNetwork : Behaviour
{
    protected override void OnGui()
    {
        var reach = Network.Reachability;
        var isConnected = NetSocketProtocol.IsConnected();
        Line(0, reach switch { Reachability.None => "网络：NULL", Reachability.Carrier => "网络：4G/5G", _ => "网络：WIFI" },
            reach != Reachability.None);
        Line(1, isConnected ? "TCP：已连接" : "TCP：已断开", isConnected);
    }

    static void Line(int row, string text, bool isGood)
    {
        // Font and position follow the screen's height: at 1080 the size is 23 (23.76 cut), and
        // the rows start at 162 and 189.6.
        var size = (int)(Screen.Height * 0.022f);
        Gui.Label(new Rect(12, Screen.Height * 0.15f + row * size * 1.2f, 200, 30), text,
            new GuiStyle(isGood ? Color.White : new Color(1, 0, 0), size));
    }
}
