using Client.Common;
using Client.Net.Http;

namespace Client.Script;

/// What scripts ask of services outside the game.
static partial class ZVUtil
{
    /// The callback gets status and text of the answer; 0 and nothing if none came within so many seconds.
    public static void AsyncPostRequest(string url, string json, Callback<int, string>? callback, int timeout) =>
        NetHttp.AsyncPostRequest(url, json, callback, timeout);
}
