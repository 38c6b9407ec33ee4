using Engine.Objects;

namespace Client.Tools.Editors.Previews;

/// <summary>Holds the references of a scene for sprite figures. It has no behaviour.</summary>
sealed class Animatior2DSceneScript : Behaviour
{
    [Setting] public Transform? show { get; set; }
    [Setting] public Transform? Prefab_Content { get; set; }
    [Setting] public Transform? Animationclip_Content { get; set; }
    [Setting] public SceneObject? P_button { get; set; }
    [Setting] public SceneObject? A_button { get; set; }
    [Setting] public string characterpath { get; set; } = "";
    [Setting] public string path { get; set; } = "";
}
