using Engine.Lua;
using Engine.Objects;

namespace Client.UI.Framework.Handlers;

/// <summary>Lets scripts raise a click or a press of the SceneCamera on the same object.</summary>
sealed class OnSceneEventHandle : Behaviour
{
    [Setting] public SceneCamera? SceneCamera;

    public void OnClick(object? item) => SceneCamera?.onClick?.Invoke(item as SceneObject);

    /// <summary>Takes the table { object, isPressed }.</summary>
    public void OnPress(LuaTable press) => SceneCamera?.onPress?.Invoke(press.Get<object>(1) as SceneObject, press.Get<bool>(2));

    protected override void Awake() => SceneCamera ??= Get<SceneCamera>();
}
