namespace Client.UI.Framework.Xml;

/// <summary>Whether an input field wraps its text, and if so, whether Enter submits or starts a line.</summary>
enum InputLineType { SingleLine, MultiLineSubmit, MultiLineNewline }
