using Client.Script;
using Engine.Lua;
using Xunit;

namespace Client.Tests.City;

public sealed class ScriptRouteTests : WalkTest
{
    const string RunRequest = """{ str = '{"grid":210,"ignore_diagonal":0,"grid_list":{},"current_grid_x":2,"current_grid_y":2}' }""";

    [Theory]
    [InlineData("NpcMgr", $"local points = manager:GetWorkerRunToGridPath({RunRequest}) return points[points.Count - 1].Y")]
    [InlineData("NpcMgr", "return manager:GetRandomActivePath(2, 10, false)[0].y")]
    [InlineData("CityPathFindMgr", "return manager:GenerateWalkPath(Vector2(2, 2), Vector2(2, 10), false)[8].Y")]
    [InlineData("CityPathFindMgr_old", $"return manager:GetWorkerRunToGridPath({RunRequest}).First.Next.Value.y")]
    [InlineData("CityPathFindMgr_old", "return manager:GenerateWalkPath(Vector2(2, 2), Vector2(2, 10), false).Last.Value.UserContext.y")]
    public void Scripts_can_read_the_routes(string manager, string script)
    {
        Start(manager);
        using var lua = new LuaEnv();
        Classes.AddAll(lua);
        lua.Globals.Set("manager", Manager);
        Assert.Equal(10, lua.Run(script, "test")[0]);
    }
}
