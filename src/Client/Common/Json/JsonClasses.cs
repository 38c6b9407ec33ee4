using Engine.Lua;

namespace Client.Common.Json;

/// <summary>
/// What scripts see of JSON. They begin an object with JSONObject('{}') and an array with JSONObject('[]'): a Type is a whole
/// number to them, and JSONObject(3) is the number 3.
/// </summary>
[LuaClasses(typeof(JSONObject), typeof(JSONObject.Type))]
static partial class JsonClasses;
