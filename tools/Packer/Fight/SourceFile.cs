namespace Packer.Fight;

/// <summary>A source file of battle tables. Its name, without ".csv", is the class of its table; the path appears in messages.</summary>
sealed record SourceFile(string Path, string Text);
