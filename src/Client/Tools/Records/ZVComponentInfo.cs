namespace Client.Tools.Records;

/// <summary>The style and size of one kind of control.</summary>
sealed record ZVComponentInfo(string componentName = "", string styleName = "", int width = 0, int height = 0);
