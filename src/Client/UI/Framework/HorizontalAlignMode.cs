namespace Client.UI.Framework;

enum HorizontalAlignMode { Left = 0, Center = 1, Right = 2, Stretch = 3 }
