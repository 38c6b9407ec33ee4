namespace Packer.Making;

/// <summary>A file has changed since the packer found it. The next try takes it as it is then.</summary>
sealed class OutdatedFileException(string message) : IOException(message)
{
    /// <summary>Whether this is what an error comes from.</summary>
    public static bool IsCauseOf(Exception? error) => error is OutdatedFileException || error != null && IsCauseOf(error.InnerException);
}
