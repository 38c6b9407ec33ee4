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
    static byte[] m_response_bytes = new byte[s_response_len];      // an inflated message; grows with the longest

    /// <summary>The serializer takes a fifth of a second over its first messages. Run this on a worker while the client starts.</summary>
    public static void Prepare()
    {
        RequestFrame.Write(new ClientRequest { ip = "", request_list = { new RequestData { cmd = "" } } }, 0);
        decode(AnswerFrame.Write(true, new ClientResponse { err_msg = "", table_dom_data = { new TableDomData { table_name = "", dom_data = [] } } }));
    }

    /// <summary>None when it fails.</summary>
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

    /// <summary>Bytes behind the frame's end don't matter. A damaged frame gives a package without a list, or none.</summary>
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

    /// <summary>For servers that send none.</summary>
    static void AddDigests(List<ClientResponse> answers)
    {
        foreach (var answer in answers)
            foreach (var table in answer.table_dom_data)
                if (table.table_key is not { Length: > 0 }) table.table_key = MD5.HashData(table.dom_data ?? []);
    }
}
