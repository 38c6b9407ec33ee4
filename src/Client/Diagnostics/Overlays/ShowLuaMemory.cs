/*
 * Reads the figure only on frames divisible by 30, and OnGui draws the last reading, which is 0 at
 * first and stays when GameLua is null.
 */
using Client.Script;
using Engine;
using Engine.Frames;
using Engine.Objects;
using Engine.UI.Immediate;

namespace Client.Diagnostics.Overlays;

/// <summary>Shows the scripts' memory in KB.</summary>
sealed class ShowLuaMemory : Behaviour
{
    int m_lua_memory;

    protected override void Step()
    {
        if (Clock.Frame % 30 == 0 && LuaManager.GameLua != null) m_lua_memory = LuaManager.GetLuaMem();
    }

    protected override void OnGui() =>
        Gui.Label(new Rect(0, 100, 300, 300), $"LuaMem:{m_lua_memory}", new GuiStyle(new Color(1, 0, 0), 25));
}
