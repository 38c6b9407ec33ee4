using System.Security.Cryptography;
using Client.Data;
using Client.Diagnostics;
using client_netio_protocol;
using Protocol.Frames;

namespace Client.Net;

/// <summary>Turns packages into request frames, and answer frames into packages. Any thread may call.</summary>
static class PackageProtocol
{
    const int s_response_len = 512_000;

    static readonly Lock m_decode_lock = new();
    static byte[] m_response_bytes = new byte[s_response_len];      // buffer for a decompressed message; grows as needed

    /// <summary>
    /// Warms up the serializer, whose first messages take about 0.2 s. Run it on a worker thread while the client starts.
    /// </summary>
    public static void Prepare()
    {
        RequestFrame.Write(new ClientRequest { ip = "", request_list = { new RequestData { cmd = "" } } }, 0);
        decode(AnswerFrame.Write(true,
            new ClientResponse { err_msg = "", table_dom_data = { new TableDomData { table_name = "", dom_data = [] } } }));
    }

    /// <summary>Encodes a request frame. Returns null on failure.</summary>
    public static byte[]? encode(Package pkg)
    {
        try
        {
            return RequestFrame.Write(pkg.m_request!, (uint)Random.Shared.Next());
        }
        catch (Exception error)
        {
            Debuger.LogError($"[Socket]encode data error:{error.Message}, {error.StackTrace}");
            return null;
        }
    }

    /// <summary>
    /// Decodes a response frame, ignoring any bytes after its end. A damaged frame gives null, or a package whose response list is null.
    /// </summary>
    public static Package? decode(byte[] data)
    {
        var pkg = new Package { m_response_list = [] };
        try
        {
            lock (m_decode_lock) AnswerFrame.Read(data, pkg.m_response_list, ref m_response_bytes);
            if (BinDatabase.m_use_md5_filter) AddDigests(pkg.m_response_list);
        }
        catch (InvalidDataException error)
        {
            Debuger.Log(error.Message);
            pkg.m_is_invalid_pkg = false;
            pkg.m_response_list = null;
        }
        catch (Exception error)
        {
            Debuger.LogError($"[Socket]decode data error:{error.Message}, {error.StackTrace}");
            return null;
        }
        return pkg;
    }

    /// <summary>Computes the table digests that the server didn't send.</summary>
    static void AddDigests(List<ClientResponse> answers)
    {
        foreach (var answer in answers)
            foreach (var table in answer.table_dom_data)
                if (table.table_key is not { Length: > 0 }) table.table_key = MD5.HashData(table.dom_data ?? []);
    }
}
