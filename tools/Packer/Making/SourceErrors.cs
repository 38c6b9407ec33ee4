using System.Text.Json;
using Engine.Content;

namespace Packer.Making;

/// <summary>Makes sure that an error names the source file that caused it.</summary>
static class SourceErrors
{
    /// <summary>Runs work on a file. Whatever it throws comes out as a FormatException whose message has the file's path.</summary>
    public static T Naming<T>(string file, Func<T> work)
    {
        try
        {
            return work();
        }
        catch (Exception error)
        {
            var text = error switch
            {
                JsonException json => JsonMistake.Describe(json),
                FormatException or InvalidDataException or IOException or UnauthorizedAccessException => error.Message,
                _ => $"it can't be packed ({error.GetType().Name}: {error.Message})",
            };
            throw new FormatException(text.Contains(file, StringComparison.Ordinal) ? text : $"{file}: {text}", error);
        }
    }

    public static void Naming(string file, Action work) => Naming(file, () =>
    {
        work();
        return true;
    });
}
