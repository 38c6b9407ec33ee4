using Engine.Lua;

namespace Client.UI.Facade;

/// <summary>What scripts see of the facades. The older one is for compiled code only.</summary>
[LuaClasses(typeof(ZVUINew), typeof(ZVUIErrorLevel))]
static partial class FacadeClasses;
