using Client.App;
using Client.Presentation.Sounds;
using Client.Resources.Pools;
using Engine;
using Engine.Sounds;
using Packer.Sounds;
using Testing;

namespace Client.Tests.Presentation;

/// <summary>Both players are started, and find the clips that the test adds among the built-in resources.</summary>
public abstract class SoundTest : Headless
{
    protected SoundTest()
    {
        ResMgr.Init();
        SoundManager.Init();
        MusicManager.Init();
    }

    protected static SoundSource[] Sources => [.. Manager.Helper.Components.OfType<SoundSource>()];

    /// <summary>Each source as its clip's name and its volume: "a 1, b 0.5".</summary>
    protected static string Playing => string.Join(", ", Sources.Select(static source => $"{source.Clip?.Name} {source.Volume:0.##}"));

    /// <summary>Adds clips that last two seconds. One named "broken" is damaged.</summary>
    protected static void AddClips(params string[] names)
    {
        var recipe = Path.Combine(Folders.Temporary, "tone.sound.json");
        File.WriteAllText(recipe, """{ "loop": true, "instruments": { "i": { "wave": "sine" } }, "lines": [{ "instrument": "i", "notes": "A4:2" }] }""");
        var tone = SoundMaker.Make(recipe);
        var folder = Directory.CreateDirectory(Path.Combine(Folders.Data, names[0], "music"));
        foreach (var name in names) File.WriteAllBytes(Path.Combine(folder.FullName, name + ".wav"), name == "broken" ? tone[..30] : tone);
        Engine.Content.Resources.AddFolder(folder.Parent!.FullName);
    }

    protected static void Pass(double seconds) => Frames((int)Math.Round(seconds * 50), 0.02);
}
