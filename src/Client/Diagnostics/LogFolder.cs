using System.Text;
using Protocol.Files;

namespace Client.Diagnostics;

/// <summary>A folder of texts for developers, which keeps only the newest. Failures are exceptions.</summary>
static class LogFolder
{
    const int MostFiles = 20;

    public static void Write(string folder, string name, string text)
    {
        Directory.CreateDirectory(Fence.Writing(folder));
        WholeFile.Write(Path.Combine(folder, name), Encoding.UTF8.GetBytes(text), flush: false);
        foreach (var old in new DirectoryInfo(folder).GetFiles("*.txt").OrderByDescending(static file => file.LastWriteTimeUtc)
            .Skip(MostFiles)) old.Delete();
    }
}
