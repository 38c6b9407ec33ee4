namespace Engine.Lua;

/// <summary>One member as scripts see it: a method, or a value with a getter and perhaps a setter.</summary>
sealed unsafe class LuaMember(string name)
{
    /// <summary>The name with its class, for error messages: "Transform:Find", "ZVUtil.GetPlatform".</summary>
    public readonly string Name = name;
    public delegate*<LuaStack, int> Call, Get, Set;

    /// <summary>What each argument of a call must be, with commas between them; empty where nil will do.</summary>
    public string Needs = "";

    /// <summary>The registry reference of the method's Lua function. 0 until first use.</summary>
    public int Function;
}
