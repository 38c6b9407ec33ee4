using System.Collections;
using System.Globalization;
using System.Text;
using Client.App;
using Client.Common.Json;
using Client.Diagnostics;
using Protocol.Ciphers;

namespace Client.Net.Http;

/// <summary>
/// Parses HTTP responses. A response is a JSON header followed by blocks. A block is a head "[name:md5:time:enciphered:length]", nine
/// unused bytes and a payload. Each payload contains further blocks, one for each table.
/// </summary>
partial class NetHttp
{
    public enum DATA_ERROR { PARAM_NULL = -1, PARSE_NULL = -2, HEADER_NULL = -3, NO_RET_CODE = -4, NO_RET_TIME = -5, NO_DATD = -6 }
    public enum SPLIT_ERROR { NORMAL = 0, HEADER_OUT_OF_INDEX = -1, DATA_OUT_OF_INDEX = -2, FORMAT_ERR = -3 }

    public sealed class DataTableBrief
    {
        public string m_table_name = "", m_md5 = "";
        public long m_timestamp, m_data_len;
        public int m_en_flag, m_dom_type = 1;
        public byte[] m_byte_data = [];
    }

    const int RESPONSE_LENGTH = 102400;
    const int Gap = 9;                               // bytes between a block's head and its payload

    static readonly byte[] s_data_bytes = new byte[RESPONSE_LENGTH];

    /// <summary>Parses a response into the package. Returns the server's return code or a DATA_ERROR value.</summary>
    public static int ParseData(byte[]? data, HttpPackage package)
    {
        if (data is not { Length: > 0 }) return (int)DATA_ERROR.PARSE_NULL;
        if (!GetResHeader(data, out var text, out var start)) return (int)DATA_ERROR.HEADER_NULL;
        var header = new JSONObject(text, is_bin: false);
        if (!header.IsTable) return (int)DATA_ERROR.HEADER_NULL;
        if (header["ret_code"] is not { IsInt: true, AsInt: var code }) return (int)DATA_ERROR.NO_RET_CODE;
        var refresh = header["refresh_code"] is { IsInt: true, AsInt: var asked } ? asked : 0;
        if (code != 0 && refresh != 1) return code;
        if (!header.HasField("ret_time_s")) return (int)DATA_ERROR.NO_RET_TIME;

        var containers = new Dictionary<string, DataTableBrief>();
        if (StringSplit(data, containers, start) is not SPLIT_ERROR.NORMAL and var error)
        {
            Debuger.LogError($"string split failed: {error}");
            return (int)DATA_ERROR.PARSE_NULL;
        }
        var tables = new Dictionary<string, DataTableBrief>();
        foreach (var container in containers.Values)
        {
            var content = container.m_byte_data;
            var length = content.Length;
            if (container.m_en_flag == 1)
            {
                content = s_data_bytes;              // content that doesn't fit gets a newly allocated array
                length = CryptCompress.DecryptContent(container.m_byte_data, ref content);
                if (length < 0)
                {
                    Debuger.LogError($"decrypt failed: [{container.m_table_name}]  {length}");
                    MsgManager.Broadcast(MsgHelper.Action("system", "action_send_operate_log"), new Hashtable
                    {
                        ["log_content"] =
                            $"[decrypt content error], code:{code}, refresh_code:{refresh}, seq:{package.m_seq}, "
                                + $"data_len:{container.m_byte_data.Length}, ret:{length}",
                    });
                    continue;
                }
            }
            error = StringSplit(content.AsSpan(0, length), tables, 0, replace_time: true, container.m_timestamp);
            if (error != SPLIT_ERROR.NORMAL) Debuger.LogError($"DataManager string split failed: [{container.m_table_name}]  {error}");
        }
        foreach (var table in tables.Values)
            package.m_data_list.Add(new() { m_table_name = table.m_table_name, m_data = table.m_byte_data });
        return code;
    }

    /// <summary>
    /// Extracts the JSON header: the innermost object that ends at the first "}". It must not start at byte
    /// 0. index gets the position after it.
    /// </summary>
    public static bool GetResHeader(byte[] data, out byte[] header, out int index)
    {
        index = Array.IndexOf(data, (byte)'}') + 1;
        var start = data.AsSpan(0, index).LastIndexOf((byte)'{');
        header = start > 0 ? data[start..index] : [];
        return start > 0;
    }

    /// <summary>
    /// Adds the blocks from start onwards to the tables; a later block replaces one of the same name. A zero byte ends the data.
    /// Blocks read before an error are kept.
    /// </summary>
    public static SPLIT_ERROR StringSplit(ReadOnlySpan<byte> data, Dictionary<string, DataTableBrief> tables, long start,
        bool replace_time = false, long timestamp = 0)
    {
        for (var at = (int)start; ;)
        {
            var end = data[at..].IndexOfAny((byte)']', (byte)0) + at;
            if (end < at || data[end] == 0) return SPLIT_ERROR.NORMAL;
            var head = data[at..end].LastIndexOf((byte)'[') + at;
            var hasHead = head >= at && head + 1 < end;
            at = end + 1;
            if (!hasHead) continue;

            var text = Encoding.UTF8.GetString(data[(head + 1)..end]);
            var fields = text.Split(':');
            if (fields.Length < 5)
            {
                Debuger.LogError($"data header error:<{text}>, start_idx={head}, count={end}");
                Debuger.LogError($"correct add key list = {string.Join(',', tables.Keys)}");
                return SPLIT_ERROR.FORMAT_ERR;
            }
            if (ReadHead(fields) is not { } block)
            {
                Debuger.LogError($"start_idx={head}, count={end}, str_tmp={text}: the time, flag or length isn't a valid number");
                return SPLIT_ERROR.FORMAT_ERR;
            }
            at += Gap;
            if (block.m_data_len > data.Length - at) return SPLIT_ERROR.DATA_OUT_OF_INDEX;
            var payload = data.Slice(at, (int)block.m_data_len);
            at += payload.Length;
            block.m_byte_data = (block.m_en_flag == 1 ? payload[1..^1] : payload).ToArray();
            if (replace_time) block.m_timestamp = timestamp;
            tables[block.m_table_name] = block;
        }
    }

    /// <summary>Parses the fields of a block's head. Returns null if a number is malformed.</summary>
    static DataTableBrief? ReadHead(string[] fields)
    {
        if (!long.TryParse(fields[2], CultureInfo.InvariantCulture, out var time)) return null;
        if (!int.TryParse(fields[3], CultureInfo.InvariantCulture, out var enciphered)) return null;
        if (!long.TryParse(fields[4], CultureInfo.InvariantCulture, out var length)) return null;
        var least = enciphered == 1 ? 2 : 0;
        if (length < least) return null;
        return new() { m_table_name = fields[0], m_md5 = fields[1], m_timestamp = time, m_en_flag = enciphered, m_data_len = length };
    }
}
