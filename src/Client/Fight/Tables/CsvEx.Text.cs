using System.Text;
using Protocol.Files;

namespace ZorvGame;

// Reading and writing the text form.
sealed partial class CsvEx
{
    /// <summary>Reads up to the first empty line. Lines with an empty first cell are skipped.</summary>
    public bool Load(JGameStream? stream, Encoding encoding)
    {
        if (stream?.GetStream() is not { Length: > 0 } bytes) return false;
        using var reader = new StreamReader(bytes, encoding, leaveOpen: true);
        if (!ReadNames(reader, "表头第一行重复！读取失败!", ref m_strArrEName) || !ReadNames(reader, "表头第二行重复！读取失败!", ref m_strArrCName)) return false;
        if (reader.ReadLine() is not { Length: > 0 } types) return false;
        m_IndexType = Array.ConvertAll(types.Split(','), String2Type);
        while (reader.ReadLine() is { Length: > 0 } line)
        {
            var cells = line.Split(',');
            if (!IsEmptyOrSpace(cells[0])) m_dt.Add(cells);
        }
        return CheckCSV();
    }

    /// <summary>False also if the file can't be opened.</summary>
    public bool Load(string path, Encoding encoding)
    {
        try
        {
            using var file = File.OpenRead(path);
            return Load(new JGameStream(file), encoding);
        }
        catch (Exception e) when (IsFileError(e))
        {
            return false;
        }
    }

    /// <summary>Writes every row as wide as the first one, and closes the stream.</summary>
    public void Save(Stream stream, Encoding encoding)
    {
        using var writer = new StreamWriter(stream, encoding) { NewLine = "\n" };
        writer.WriteLine(string.Join(',', m_strArrEName));
        writer.WriteLine(string.Join(',', m_strArrCName));
        writer.WriteLine(string.Join(',', m_IndexType.Select(Type2String)));
        for (var row = 0; row < m_dt.Count; row++)
        {
            if (IsEmptyOrSpace(GetData(row, 0))) continue;
            for (var column = 0; column < m_dt[0].Length; column++)
            {
                if (column > 0) writer.Write(',');
                writer.Write(GetData(row, column));
            }
            if (row < m_dt.Count - 1) writer.WriteLine();
        }
    }

    /// <summary>Without createNew the file must exist. If it can't be written, the old file stays and this returns false.</summary>
    public bool Save(string? path, Encoding encoding, bool createNew)
    {
        if (string.IsNullOrEmpty(path)) return false;
        try
        {
            if (!createNew && !File.Exists(path)) throw new FileNotFoundException($"There is no file {path} to overwrite");
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            WholeFile.Write(path, ToBytes(encoding));
            return true;
        }
        catch (Exception e) when (IsFileError(e))
        {
            TableLog.Error("Cann't Open csv  errinfo=" + e.Message);
            return false;
        }
    }

    public byte[] ToBytes(Encoding encoding)
    {
        var text = new MemoryStream();
        Save(text, encoding);
        return text.ToArray();
    }

    /// <summary>Logs the first pair of equal names, if there is one.</summary>
    public static bool NoSame(string[] names)
    {
        for (var i = 0; i < names.Length; i++)
        {
            var j = Array.IndexOf(names, names[i], i + 1);
            if (j < 0) continue;
            TableLog.Error($"第{i}列{names[i]}和第{j}列{names[j]}重复");
            return false;
        }
        return true;
    }

    /// <summary>Compares the width of the first row with the last, of the second with the second last, and so on.</summary>
    public bool CheckCSV()
    {
        for (int i = 0, j = m_dt.Count - 1; i < j; i++, j--)
        {
            if (m_dt[i].Length == m_dt[j].Length) continue;
            TableLog.Warning($"表格行数：{m_dt.Count}");
            TableLog.Warning(Describe(i));
            TableLog.Warning("行列不匹配，" + Describe(j));
            TableLog.Warning("Csv文件检测到行列不匹配，检测是否使用了英文逗号','，如果使用了，请改成中文逗号'，'");
            return false;
        }
        return true;

        string Describe(int row) => $"第{row}行：列数{m_dt[row].Length}，内容:{string.Join('、', m_dt[row])}、";
    }

    static bool ReadNames(StreamReader reader, string repeatError, ref string[] names)
    {
        if (reader.ReadLine() is not { Length: > 0 } line) return false;
        names = line.Split(',');
        if (NoSame(names)) return true;
        TableLog.Error(repeatError + line);
        return false;
    }

    static bool IsFileError(Exception e) => e is IOException or UnauthorizedAccessException or ArgumentException;
}
