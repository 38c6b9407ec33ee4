using Engine.Objects;

namespace Engine.Content;

/// <summary>Reads and writes templates outside the resources, for tools. Main thread only.</summary>
public static class TemplateFile
{
    public const string Ending = ".template.json";

    /// <summary>
    /// The tree sleeps, outside the scene: make copies of it, and destroy it afterwards. Null if the file isn't JSON; the log says why.
    /// </summary>
    public static SceneObject? Read(string path) => TemplateReader.Read(path, File.ReadAllBytes(path));

    /// <summary>
    /// The template of a tree. Write one that has never been awake, or the objects that widgets make for themselves are written too.
    /// Throws a FormatException at a reference that a template can't express.
    /// </summary>
    /// <param name="nameOf">Asked for assets that have no file. It gives the reference, "" to leave the setting
    /// out, or null if it knows none.</param>
    public static byte[] Write(SceneObject root, Func<Asset, string?>? nameOf = null) => new TemplateWriter(root, nameOf).Write();
}
