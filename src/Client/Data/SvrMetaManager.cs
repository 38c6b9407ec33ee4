using System.Collections;
using System.Text;
using Client.App;
using Client.Common.Json;
using Client.Diagnostics;
using Client.Resources;
using client_netio_quend_protocol;
using Engine.Frames;
using ProtoBuf;

namespace Client.Data;

/// <summary>
/// Holds the meta (the server's list of assets that the client should have) and loads the tables shipped as asset files. Main thread only.
/// </summary>
static class SvrMetaManager
{
    const string MetaTable = "op_new_meta";

    static JSONObject m_meta_data = new();
    static long m_last_seq = -1;                     // the BinDatabase version of the newest meta so far

    /// <summary>The version of the meta in use. It is sent with every request.</summary>
    public static string MetaVersion { get; set; } = "";

    public static void Init()
    {
        m_last_seq = -1;
        m_meta_data = new JSONObject();
        MetaVersion = ConfigUtil.GetMetaVersion();
        MsgManager.AddListener(MsgHelper.Action("data", $"action_{MetaTable}_update"), UpdateMeta);
    }

    /// <summary>The current meta, or a JSON null until one has arrived.</summary>
    public static JSONObject GetMetaData() => m_meta_data;

    public static void SetMetaData(byte[]? data) => m_meta_data = new JSONObject(data, is_bin: false);

    /// <summary>Applies the newest stored meta. Several versions may be waiting, because pushed tables raise no update message.</summary>
    static void UpdateMeta(Hashtable _)
    {
        BinTableItem? newest = null;
        while (BinDatabase.PopTable(MetaTable) is { } version) newest = version;
        if (newest == null) return;
        Debuger.Log("svr_meta has update data = " + Encoding.UTF8.GetString(newest.m_data ?? []));
        if (m_last_seq >= newest.m_data_seq) return;
        SetMetaData(newest.m_data);
        m_last_seq = newest.m_data_seq;
        // Before the login has finished, the loading window starts the update itself.
        if (BinDatabase.LoginOver && m_meta_data["reload_flag"] is { IsInt: true, AsInt: 1 }) AssetUpdateManager.LoadMeta();
    }

    /// <summary>Puts the tables of game rules and texts into the store, as if the server had sent them.</summary>
    public static bool LoadStaticFiles()
    {
        var document = LoginModel.GetCurDocName();
        if (!LoadStaticFile("game.bytes.txt")) return Failed("Load game error, ", "[init]Load game data failed");
        return LoadStaticFile(document) || Failed($"Load doc error, {document}, ", "[init]Load doc data failed");
    }

    static bool LoadStaticFile(string name) => new Load("static_files", name, is_syn: true).bytes is { } file && LoadStaticDataPB(file);

    static bool Failed(string track, string error)
    {
        track = $"[LoadingTrack]{track}{Clock.RealTime}";
        LogManager.CBLog(CB_LOG_TYPE.OTHER, track, null, immediate: true, only_did: false);
        UDPSender.sendMessage(track);
        Debuger.LogError(error);
        return false;
    }

    public static bool LoadStaticDataPB(byte[] data)
    {
        ClientResponse file;
        try
        {
            file = Serializer.Deserialize<ClientResponse>(data.AsSpan());
            // The serializer doesn't check required fields.
            if (file.table_dom_data.Exists(static table => table.table_name == null)) throw new InvalidDataException("a table has no name");
        }
        catch (Exception e)
        {
            Debuger.LogError("unserialize static data failed, " + e.Message);
            return false;
        }
        Debuger.Log("unserialize static data suc");
        foreach (var table in file.table_dom_data) BinDatabase.AddTable(table.table_name, 0, table.dom_data, 0, 0, null);
        return true;
    }
}
