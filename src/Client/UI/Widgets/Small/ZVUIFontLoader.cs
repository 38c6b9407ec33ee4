using Engine.Objects;

namespace Client.UI.Widgets.Small;

/// <summary>Does nothing. It exists because templates still carry it.</summary>
sealed class ZVUIFontLoader : Behaviour;
