using Client.City.Walkers;
using Packer.Bundles;
using Packer.Fight;
using Packer.Films;
using Packer.Maps;
using Packer.Models;
using Packer.Pictures;
using Packer.Sounds;
using Packer.Tables;
using Packer.Town;
using Protocol;
using Protocol.Messages;
using ZorvGame;

namespace Packer.Making;

/// <summary>Every kind of source that the packer turns into something else. Files of other kinds are published as they are.</summary>
static class Makers
{
    /// <summary>
    /// Sources inside packages and inside other sources' folders, by the ending of their name. The first that fits counts.
    /// </summary>
    public static readonly Maker[] Endings =
    [
        new(".bundle", BundleMaker.Make),
        new(LinkMaker.Ending, LinkMaker.Make),
        new(".atlas", AtlasMaker.Make),
        new(".svg", static job => job.Write(job.Stem + ".png", SvgPicture.Make(job.Source))),
        new(Recipe.Ending, ModelMaker.MakeOne),
        new(".models.json", ModelMaker.MakeListed),
        new(PortraitRecipe.Ending, PortraitMaker.Make),
        new(".grid.txt", static job => job.Write(job.Stem + ".bytes", CStaticBlock.FromText(File.ReadAllText(job.Source))))
        {
            GetVersion = static () => Maker.VersionOf<CStaticBlock>(),
        },
        new(".heights.txt", static job => job.Write(job.Stem + ".bytes", HeightGrid.FromText(File.ReadAllText(job.Source)))),
        new(MiniMapMaker.Ending, MiniMapMaker.Make),
        new(SoundMaker.Ending, static job => job.Write(job.Stem + ".wav", SoundMaker.Make(job.Source))),
        new(StaticFileMaker.Ending, StaticFileMaker.Make) { GetVersion = static () => Deployment.Current.PacketKey },
        new(WalkersMaker.Ending, WalkersMaker.Make) { GetVersion = static () => Maker.VersionOf<SceneConfig>() },
        new(ShaderMaker.Ending, static job => job.Write(job.Stem + ShaderMaker.Ending, ShaderMaker.Make(File.ReadAllText(job.Source))))
        {
            GetVersion = static () => ShaderMaker.Version,
        },
        new(TownMaker.LandEnding, TownMaker.MakeLand),
        new(TownMaker.ListsEnding, TownMaker.MakeLists) { GetVersion = static () => Deployment.Current.PacketKey },
        new(MapMaker.Ending, MapMaker.Make),
        new(LandPainter.Ending, LandPainter.Make),
        new(FilmMaker.Ending, FilmMaker.Make)
        {
            GetVersion = static () => FilmMaker.Encoder,          // so that films are made once ffmpeg is installed
            Work = 1000,
        },
    ];

    /// <summary>Folders of the content outside "packages". A "*" at the end stands for each folder there.</summary>
    public static readonly Maker[] Folders =
    [
        new("static/*", static job => job.Write(job.Stem + ".bytes.txt", StaticData.Make(job.Source)))
        {
            Package = "static_files",
            GetVersion = static () => Maker.VersionOf<ITableRow>(),
        },
        new("emoji", EmojiMaker.Make) { Package = "atlas" },
        new("icons", IconMaker.Make) { Package = "dyn_resource_icon" },
    ];

    public static Maker? For(string source) => Array.Find(Endings, maker => source.EndsWith(maker.Source, StringComparison.Ordinal));
}
