using Engine.Lua;

namespace Client.Common.Json;

/// <summary>
/// The JSON classes that scripts can use. Scripts create an object with JSONObject('{}') and an array with JSONObject('[]'). They can't
/// pass a Type, because Lua sees it as an integer and JSONObject(3) is the number 3.
/// </summary>
[LuaClasses(typeof(JSONObject), typeof(JSONObject.Type))]
static partial class JsonClasses;
