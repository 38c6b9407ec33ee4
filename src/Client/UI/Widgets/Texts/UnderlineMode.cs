namespace Client.UI.Widgets.Texts;

/// <summary>What is underlined in a text: nothing, the spans between "u" tags, or all. Only with Tags are those tags taken out.</summary>
enum UnderlineMode { None, Tags, Full }
