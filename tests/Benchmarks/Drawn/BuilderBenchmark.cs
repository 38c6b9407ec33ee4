/*
 * Compares building the start menu from its XML with reading the template beside it, and destroys
 * each result at once so that windows don't pile up over the rounds.
 */
using Benchmarks.Measuring;
using Client.Tools;
using Client.Tools.Xml;
using Client.UI.Framework;
using Engine;
using Engine.Content;

namespace Benchmarks.Drawn;

static class BuilderBenchmark
{
    /// <summary>Builds the start menu, the larger of the two windows, which needs no downloads.</summary>
    public static void Run()
    {
        Host.Start(new HostOptions());
        ZVUIManager.Init(null);
        WindowBuilder.PrepareStyles(Path.Combine(ProjectFolder.Standard, "styles"));
        var file = Path.Combine(ProjectFolder.Standard, "windows", "start_menu.xml");
        // The template must already exist under the XML's name with TemplateFile.Ending, since
        // nothing here saves it.
        Ratio.Print("build a window from XML, against loading its saved template",
            () => WindowBuilder.Build(file, File.ReadAllText(file)).Dispose(),
            () => TemplateFile.Read(Path.ChangeExtension(file, TemplateFile.Ending))!.DestroyNow());
        Host.Stop();
    }
}
