using Engine.Drawing;
using Engine.Objects;

namespace Client.UI.Kit;

/// <summary>The older kit's atlas: a component on a template, known by its object's name.</summary>
sealed class KitAtlas : Component
{
    [Setting] public Sprite[] Sprites { get; set; } = [];

    public Sprite? Find(string name) => Array.Find(Sprites, sprite => sprite.Name == name);
}
