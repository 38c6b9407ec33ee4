namespace BTGuide.Plot;

/// <summary>A named parameter of a message or of a script function.</summary>
sealed class KeyValuePair
{
    public string Key = "", Value = "";
}
