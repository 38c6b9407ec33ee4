// Turns content as people write it into the files that the program reads.
using Packer.Fight;
using Packer.Making;
using Packer.Publishing;
using Packer.Tables;
using Packer.Windows;

// The exit code tells a script how it went: 0 for done, 1 for an error in the content or the file
// system, 2 for a command line that wasn't understood.
switch (args)
{
    case ["resources", var content]: return Try(() => MakeResources(content));
    case ["tables", var content, var target]: return Try(() => WriteTables(content, target));
    // Words that Parse answers with null fall through to the help below.
    case ["publish", .. var words] when PublishCommand.Parse(words) is { } options: return Try(() => PublishCommand.Run(options));
    default:
        Console.Error.WriteLine("""
            Packer resources CONTENT       makes the resources in CONTENT and in the samples beside it that aren't up to date
            Packer tables CONTENT TARGET   writes the static data of CONTENT/static and the battle tables of CONTENT/fight/tables
            Packer publish --content FOLDER --out FOLDER --url ADDRESS [--overlay FOLDER] [--env NAME] [--reload-flag 1]
                                           [--ship-all 1]
                                           writes the packages that clients download, for a web server at ADDRESS
            """);
        return 2;
}

static void MakeResources(string content)
{
    BuiltInResources.Make(content);
    SavedWindows.Distribute(content);
}

static void WriteTables(string content, string target)
{
    StaticData.Write(Path.Combine(content, "static"), target);
    TableContainer.Write(Path.Combine(content, TableContainer.Folder), target);
}

// Runs a command and turns the failures that a user can mend into one line and exit code 1. Other
// exceptions pass through with their stack trace, since they point to a mistake in the program.
static int Try(Action pack)
{
    try
    {
        pack();
        return 0;
    }
    catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException)
    {
        // Only the outermost message is shown, so code that wraps an exception must repeat the
        // inner message and add the file's name itself.
        Console.Error.WriteLine($"error: {e.Message}");
        return 1;
    }
}
