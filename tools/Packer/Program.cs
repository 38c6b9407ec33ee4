// Turns content as people write it into the files that the program reads.
using Packer.Models;
using Packer.Publishing;
using Packer.Tables;

switch (args)
{
    case ["models", .. var recipes]: return Try(() => Array.ForEach(recipes, FigureWriter.Write));
    case ["tables", var content, var target]: return Try(() => StaticData.Write(content, target));
    case ["publish", .. var words] when PublishCommand.Parse(words) is { } options: return Try(() => PublishCommand.Run(options));
    default:
        Console.Error.WriteLine("""
            Packer models RECIPE...        writes a glTF file beside each recipe of a figure
            Packer tables CONTENT TARGET   writes a file of static data for each folder of tables in CONTENT
            Packer publish --content FOLDER --out FOLDER --url ADDRESS [--overlay FOLDER] [--env NAME] [--reload-flag 1]
                                           writes the packages that clients download, for a web server at ADDRESS
            """);
        return 2;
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
