using Engine.Lua;

namespace Client.Common.Json;

/// What scripts see of JSON.
[LuaClasses(typeof(JSONObject), typeof(JSONObject.Type))]
static partial class JsonClasses;
