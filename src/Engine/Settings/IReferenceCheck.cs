namespace Engine.Settings;

/// <summary>
/// Checks the references in a file without loading anything. Both methods throw a FormatException that says what is missing.
/// </summary>
interface IReferenceCheck
{
    void Asset(string reference, Type type);

    /// <summary>A path from the root of the template that is being checked.</summary>
    void Part(string path);
}
