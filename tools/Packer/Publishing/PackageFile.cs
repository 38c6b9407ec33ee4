using System.Globalization;
using Engine.Content;
using Packer.Making;
using Protocol.Files;

namespace Packer.Publishing;

/// <summary>One asset of a package.</summary>
/// <param name="Name">Its path below the package in lower case, with "%" for "/".</param>
/// <param name="Installed">The file as it lies on the device.</param>
/// <param name="Download">The file as the server offers it: the installed one, or with the feature ".zip" an archive of it.</param>
sealed record PackageFile(string Package, string Name, Rule Rule, MadeFile Installed, MadeFile Download)
{
    static readonly string[] s_types = ["lua", "txt", "png", "assetbundle", "bytes"];

    /// <summary>A key's parameter is never empty.</summary>
    public string Parameter => Rule.Features == "" ? ".plain" : Rule.Features;

    public string Key => Name + FileNames.KeySeparator + Parameter;

    public static string NameOf(string path) => path.ToLowerInvariant().Replace('/', '%');

    /// <summary>The version stamp in a download's address. It changes with the content and fits a JSON number.</summary>
    public static long TimestampOf(string md5) => long.Parse(md5.AsSpan(0, 12), NumberStyles.HexNumber, CultureInfo.InvariantCulture);

    /// <summary>Raises a FormatException for a file that the client couldn't keep.</summary>
    public static PackageFile From(string package, MadeFile file, Rule rule, Workshop workshop)
    {
        foreach (var reserved in (string[])[FileNames.KeySeparator, "%", "@", "\\"])
            if ($"{package}/{file.Name}".Contains(reserved, StringComparison.Ordinal))
                throw new FormatException($"{file.Source}: a path can't hold \"{reserved}\"; rename it");
        if (file.Name.EndsWith('-')) throw new FormatException($"{file.Source}: a name can't end in \"-\"; rename it");
        if (file.Size == 0)
            throw new FormatException($"{file.Source}: the file is empty, so clients would take it for missing at every start");

        var name = NameOf(file.Name);
        if (name.Split('.') is [_, var type, .., var ending] && s_types.Contains(ending) && !s_types.Contains(type))
            workshop.Warn(
                $"{file.Source}: the client takes the type from the text after the first dot, "
                    + $"\"{type}\", and won't load it as \"{ending}\"");

        if (name.EndsWith(".lua", StringComparison.Ordinal))
            file = workshop.Convert(file, $"script {name}", bytes => StoredScript.Pack(WithoutMark(bytes), name));
        return new(package, name, rule, file, rule.Features.Contains(".zip", StringComparison.Ordinal) ? Zip(file, name, workshop) : file);
    }

    /// <summary>A client that is older than the server takes no script with a byte-order mark.</summary>
    static ReadOnlySpan<byte> WithoutMark(byte[] script) => script.AsSpan(ByteOrderMark.End(script));

    public static MadeFile Zip(MadeFile file, string name, Workshop workshop) =>
        workshop.Convert(file, $"zip {name}", bytes => Archive.Pack([new(name, bytes)]));
}
