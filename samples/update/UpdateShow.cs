using System.Collections;
using System.Numerics;
using System.Text;
using Client.Data;
using Client.Resources;
using Engine;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Samples;

/// <summary>
/// Runs both stages of the update behind a bar, then reads what has arrived: tables, a text, and a picture that comes on demand.
/// </summary>
sealed class UpdateShow : GameShow
{
    [Setting] public RectTransform Fill { get; set; } = null!;
    [Setting] public Text Bytes { get; set; } = null!;
    [Setting] public RawImage Picture { get; set; } = null!;

    protected override void TellLog(LogLine line)
    {
        if (line.Text.Split("[Download Success] asset name: ") is [_, var saved]) News.Tell("    " + saved.Split(',')[0]);
    }

    protected override IEnumerator Play()
    {
        yield return null;
        yield return AssetUpdate.FetchMeta();
        AssetUpdate.BeginPackages();
        yield return Follow("Packages");
        AssetUpdate.BeginBaseFiles();
        yield return Follow("Base files");

        const string Shield = "badges%shield.png";
        AssetUpdateManager.InitDownLoadSize();
        AssetUpdateManager.IsAssetDownloaded("pictures", Shield, start_download: true, (int)PRE_DOWNLOAD_ORDER.NORMAL_DOWNLOAD);
        yield return Follow("On demand");

        News.Tell("");
        var hasTables = SvrMetaManager.LoadStaticFiles();
        News.Tell($"From the downloaded tables: card 101 is {DocmData.GetDocCardById(101)?.name}");
        News.Tell($"From an archive: {new Load("notes", "welcome", is_syn: true).text?.Trim()}");
        News.Tell($"From a base file: {Encoding.UTF8.GetString(Load.ForceLoadBytes("static_files", "tides.bytes") ?? []).Trim()}");
        Picture.Texture = new Load("pictures", Shield, is_syn: true).texture;
        Picture.Color = Color.White;
        News.Tell($"From a file on demand: a picture of {Picture.Texture?.Width} by {Picture.Texture?.Height}");
        Sample.End(hasFailed: !hasTables || Picture.Texture == null);
    }

    IEnumerator Follow(string stage)
    {
        AssetUpdateManager.GetUpdateProgress(out _, out var total);
        News.Tell(total == 0 ? $"{stage}: up to date" : $"{stage}: {total:N0} bytes to download");
        for (var isLast = false; !isLast; isLast = AssetUpdateManager.IsFinishedBaseUpdate())
        {
            yield return null;
            Show(stage);
        }
    }

    void Show(string stage)
    {
        AssetUpdateManager.GetUpdateProgress(out var current, out var total);
        Fill.AnchorMax = new Vector2(total == 0 ? 1 : Math.Min(1, (float)current / total), 1);
        Bytes.Content = total == 0 ? "Up to date" : $"{stage}: {current:N0} of {total:N0} bytes";
    }
}
