// Turns content as people write it into the files that the program reads.
using Packer.Fight;
using Packer.Models;
using Packer.Pictures;
using Packer.Publishing;
using Packer.Sounds;
using Packer.Tables;
using Packer.Windows;
using Protocol.Files;

switch (args)
{
    case ["models", .. var recipes]: return Try(() => Array.ForEach(recipes, ModelMaker.WriteBeside));
    case ["sounds", .. var recipes]: return Try(() => Array.ForEach(recipes, SoundMaker.Write));
    case ["pictures", .. var drawings]: return Try(() => Array.ForEach(drawings, WritePicture));
    case ["icon", var drawing]: return Try(() => IconFile.WriteBeside(drawing));
    case ["emoji", var folder, var resources]: return Try(() => EmojiMaker.WriteKitAtlas(folder, resources));
    case ["windows", var content]: return Try(() => SavedWindows.Distribute(content));
    case ["tables", var content, var target]: return Try(() => WriteTables(content, target));
    case ["publish", .. var words] when PublishCommand.Parse(words) is { } options: return Try(() => PublishCommand.Run(options));
    default:
        Console.Error.WriteLine("""
            Packer models RECIPE...        writes a glTF file beside each recipe
            Packer sounds RECIPE...        writes a WAV file beside each recipe of a sound
            Packer pictures SVG...         writes a PNG file beside each drawing
            Packer icon SVG                writes a drawing of 256 × 256 as the program's icon for Windows
            Packer emoji FOLDER RESOURCES  writes the older kit's atlas of the emoji in FOLDER among the built-in RESOURCES
            Packer windows CONTENT         copies the saved windows of CONTENT/tools/windows to their targets
            Packer tables CONTENT TARGET   writes the static data of CONTENT/static and the battle tables of CONTENT/fight/tables
            Packer publish --content FOLDER --out FOLDER --url ADDRESS [--overlay FOLDER] [--env NAME] [--reload-flag 1]
                                           [--ship-all 1]
                                           writes the packages that clients download, for a web server at ADDRESS
            """);
        return 2;
}

static void WritePicture(string svg) => WholeFile.Write(Path.ChangeExtension(svg, ".png"), SvgPicture.Make(svg), flush: false);

static void WriteTables(string content, string target)
{
    StaticData.Write(Path.Combine(content, "static"), target);
    TableContainer.Write(Path.Combine(content, TableContainer.Folder), target);
}

static int Try(Action pack)
{
    try
    {
        pack();
        return 0;
    }
    catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException)
    {
        Console.Error.WriteLine($"error: {e.Message}");
        return 1;
    }
}
