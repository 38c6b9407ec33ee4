using Engine.Lua;
using TinyJSON;

namespace Client.Common.Json;

/// <summary>The JSON classes that scripts can use. A Node is what JSONObject.AsArray and AsTable hold.</summary>
[LuaClasses(typeof(JSONObject), typeof(JSONObject.Type))]
[LuaClasses(typeof(Node), typeof(Node.Kind), Under = nameof(TinyJSON))]
static partial class JsonClasses;
