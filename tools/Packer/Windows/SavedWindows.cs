/*
 * Copies each template named in targets.json to its place under the content folder: an entry "a":
 * "ui/b" takes a from tools/windows to ui/b, with the template ending added to both.
 */
using Engine.Content;
using Packer.Making;
using Protocol.Files;

namespace Packer.Windows;

/// <summary>Copies the templates that were saved from XML windows to the places from which the game gets them.</summary>
static class SavedWindows
{
    public static void Distribute(string content)
    {
        var folder = Path.Combine(content, "tools", "windows");
        var list = Path.Combine(folder, "targets.json");
        SourceErrors.Naming(list, () =>
        {
            using var targets = DataFile.Parse(File.ReadAllBytes(list));
            foreach (var target in targets.RootElement.EnumerateObject())
            {
                var file = new FileInfo(Path.Combine(content, target.Value.GetString() + TemplateFile.Ending));
                // A missing saved template throws here, before its target is touched, but targets
                // of earlier entries stay written.
                var saved = File.ReadAllBytes(Path.Combine(folder, target.Name + TemplateFile.Ending));
                // Equal bytes mean no write, so an unchanged target keeps its modification time.
                if (file.Exists && File.ReadAllBytes(file.FullName).AsSpan().SequenceEqual(saved)) continue;
                // Does nothing if the folder exists.
                file.Directory!.Create();
                WholeFile.Write(file.FullName, saved, flush: false);
            }
        });
    }
}
