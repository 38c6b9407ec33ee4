namespace Engine.Lua;

/// One member as scripts see it: a method, or a value with a getter and perhaps a setter.
sealed unsafe class LuaMember(string name)
{
    /// With its class, for messages: "Transform:Find", "ZVUtil.GetPlatform".
    public readonly string Name = name;
    public delegate*<LuaStack, int> Call, Get, Set;

    /// The registry's number of the method's Lua function; 0 until somebody asked for it.
    public int Function;
}
