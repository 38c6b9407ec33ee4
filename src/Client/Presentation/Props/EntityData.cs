using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Marks a model's root with its battle entity, so that the controls can tell what was touched.</summary>
sealed class EntityData : Behaviour
{
    /// <summary>The entity's handle.</summary>
    [Setting] public int Hid;
}
