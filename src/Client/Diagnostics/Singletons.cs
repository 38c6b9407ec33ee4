using Engine;
using Engine.Objects;
using Engine.Scenes;

namespace Client.Diagnostics;

/// <summary>Makes the components of channels that start on first use.</summary>
static class Singletons
{
    /// <summary>
    /// Adds the component to the object of its class's name. Null on another thread, and once the program has begun to quit.
    /// </summary>
    public static T? Create<T>() where T : Behaviour, new()
    {
        if (!Host.IsRunning || Host.IsQuitting || !Host.IsMainThread) return null;
        return (Scene.Find(typeof(T).Name) ?? new SceneObject(typeof(T).Name) { SurvivesSceneSwitch = true }).GetOrAdd<T>();
    }
}
