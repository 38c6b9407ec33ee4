using Engine.Animating;
using Engine.Drawing;
using Engine.Lua;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Client.Script;

/// <summary>
/// What scripts see of the engine: the objects that the client's services give them and take from them.
/// Nothing that calls a method by its name: it would reach all methods of all components.
/// </summary>
[LuaClasses(typeof(EngineObject), Only = "InstanceId Name Destroy DestroyNow")]
[LuaClasses(typeof(SceneObject), Except = "Send Components")]
[LuaClasses(typeof(Component), Only = "SceneObject Transform")]
[LuaClasses(typeof(Behaviour), Only = "Enabled IsOn")]
[LuaClasses(typeof(Transform), typeof(Text), typeof(Image), typeof(RawImage), typeof(Canvas), typeof(CanvasGroup), typeof(SpriteRenderer), typeof(Animator))]
[LuaClasses(typeof(RectTransform), Except = "GetWorldCorners")]
static partial class EngineClasses;
