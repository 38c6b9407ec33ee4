using Engine.Objects;

namespace ZorvGame;

/// <summary>A loaded resource of the fight game.</summary>
class Resource
{
    /// <summary>The template, where it doesn't come from a bundle.</summary>
    public EngineObject? _obj { get; set; }

    /// <summary>A new copy of the resource's template, or null if it has none.</summary>
    public SceneObject? InstantiateSceneObject(Transform? parent) => (_obj as SceneObject)?.Copy(parent);
}
