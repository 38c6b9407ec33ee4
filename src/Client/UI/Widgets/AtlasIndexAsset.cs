using Engine.Objects;

namespace Client.UI.Widgets;

/// <summary>The index of an atlas whose pictures stand inside texts, such as emoji.</summary>
sealed class AtlasIndexAsset : Asset;
