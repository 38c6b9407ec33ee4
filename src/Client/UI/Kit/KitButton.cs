using Engine.Objects;

namespace Client.UI.Kit;

/// <summary>Marks an object as a button of the older kit.</summary>
sealed class KitButton : Behaviour;
