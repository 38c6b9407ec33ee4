using System.Text;
using System.Text.Json.Nodes;
using Client.UI.Widgets.Texts.Emoji;
using Engine.Content;
using Packer.Bundles;
using Packer.Making;

namespace Packer.Pictures;

/// <summary>Makes the atlases of a folder of emoji, whose pictures are named by their code points: "1f600.svg", "2764-fe0f.svg".</summary>
static class EmojiMaker
{
    /// <summary>The picture that the older kit shows for an emoji which it lacks.</summary>
    const string Fallback = "default_emoji";

    const string KitAtlas = "Atlas/EmojiAtlas.atlas";

    /// <summary>Writes two bundles: the page, and its index.</summary>
    public static void Make(Job job)
    {
        var pictures = AtlasMaker.Decode(job.Files()).FindAll(picture => picture.Name != Fallback);
        if (pictures.Find(picture => AtlasIndexAsset.UnicodeToUTF16PairList(picture.Name) is null) is { } misnamed)
            throw new FormatException($"\"{misnamed.Name}\" must be named by its code points in hexadecimal, with \"-\" between them");

        var page = AtlasMaker.MakePage(pictures);
        var frames = new JsonArray();
        foreach (var picture in pictures)
        {
            var left = (float)picture.X / page.Width;
            var right = (float)(picture.X + picture.Pixels.Width) / page.Width;
            var top = 1 - (float)picture.Y / page.Height;
            var bottom = 1 - (float)(picture.Y + picture.Pixels.Height) / page.Height;
            frames.Add(new JsonObject
            {
                ["name"] = picture.Name,
                ["uv"] = new JsonArray(new JsonArray(left, top), new JsonArray(right, top), new JsonArray(right, bottom),
                    new JsonArray(left, bottom)),
                ["offset"] = new JsonArray(0, 0, 0, 0),
            });
        }
        var index = new JsonObject { [nameof(AtlasIndexAsset)] = new JsonObject { ["imageList"] = frames } };
        job.Write("atlas/materials/ugui_emoji" + AssetBundle.Ending, BundleMaker.Pack([new("ugui_emoji.png", page.ToPng())]));
        job.Write("atlas/ugui_emoji" + AssetBundle.Ending,
            BundleMaker.Pack([new("ugui_emoji.asset.json", Encoding.UTF8.GetBytes(index.ToJsonString()))]));
    }

    /// <summary>Makes the older kit's atlas for the built-in resources. The kit knows single code points only.</summary>
    public static void MakeKitAtlas(Job job)
    {
        var pictures = AtlasMaker.Decode(job.Files()).FindAll(picture => !picture.Name.Contains('-'));
        var page = AtlasMaker.MakePage(pictures);
        var list = new JsonObject
        {
            ["Page"] = KitAtlas, ["Parts"] = new JsonArray([.. pictures.Select(picture => AtlasMaker.PartOf(picture, page))])
        };
        job.Write($"resources/{KitAtlas}.png", page.ToPng());
        job.Write($"resources/{KitAtlas}.json", Encoding.UTF8.GetBytes(list.ToJsonString()));
    }
}
