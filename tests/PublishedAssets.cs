using Engine;
using Packer.Publishing;
using Samples;

namespace Testing;

/// <summary>
/// The game's content as a sample server offers it. Publishing takes about as long as a test, so it happens only when the next test needs
/// another sample than the last one.
/// </summary>
static class PublishedAssets
{
    static readonly string s_folder = Directory.CreateTempSubdirectory("assets-").FullName;

    /// <summary>The sample's folder that lies over the content; empty while nothing is published.</summary>
    static string? s_overlay = "";

    static PublishedAssets() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => Directory.Delete(s_folder, recursive: true);

    /// <summary>The folder with the content, and with that of a sample if one is named.</summary>
    public static string With(string? sample)
    {
        var overlay = sample != null ? Sample.FolderOf(sample) : null;
        if (s_overlay == "") PublishInTurn();
        if (overlay != s_overlay) Publish(overlay);
        return s_folder;
    }

    /// <summary>In a fresh clone, all assets must be made. The first test program does that alone, and the others find them.</summary>
    static void PublishInTurn()
    {
        var folder = Path.Combine(Folders.Content, "..", "artifacts", "tests");
        FolderLock? turn = null;
        SpinWait.SpinUntil(() => (turn = FolderLock.TryHold(folder)) != null);
        using (turn) Publish(null);
    }

    static void Publish(string? overlay)
    {
        s_overlay = "";
        Publisher.Publish(new(Folders.Content, s_folder, "http://127.0.0.1") { Overlay = overlay, LongestGame = TimeSpan.Zero });
        s_overlay = overlay;
    }
}
