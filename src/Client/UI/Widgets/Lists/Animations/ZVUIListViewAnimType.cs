namespace Client.UI.Widgets.Lists.Animations;

/// <summary>New plays when a list starts afresh; the other three show the difference between its old and its new entries.</summary>
enum ZVUIListViewAnimType { None, New, Add, Move, Remove }
