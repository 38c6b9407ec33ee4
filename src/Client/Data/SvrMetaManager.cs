using Client.App;

namespace Client.Data;

static class SvrMetaManager
{
    /// Of the server's data that the client holds.
    public static string MetaVersion => ConfigUtil.GetMetaVersion();
}
