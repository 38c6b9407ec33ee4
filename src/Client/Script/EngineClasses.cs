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
/// The engine classes that scripts can use. Methods that call other methods by name are left out, because they would expose every method of
/// every component.
/// </summary>
[LuaClasses(typeof(EngineObject), Only = "InstanceId Name Destroy DestroyNow")]
[LuaClasses(typeof(SceneObject), Except = "Send Components")]
[LuaClasses(typeof(Component), Only = "SceneObject Transform")]
[LuaClasses(typeof(Behaviour), Only = "Enabled IsOn")]
[LuaClasses(typeof(Text), typeof(Image), typeof(RawImage), typeof(Canvas), typeof(CanvasGroup), typeof(SpriteRenderer), typeof(Animator))]
[LuaClasses(typeof(Transform), Except = "ToSpaceOf")]
[LuaClasses(typeof(Camera), Except = "Renderer WorldToCamera Projection Drawing Drawn All")]
[LuaClasses(typeof(RectTransform), Except = "GetWorldCorners")]
static partial class EngineClasses;
