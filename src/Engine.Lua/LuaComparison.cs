/*
 * Orders two values by calling a script function.
 */
namespace Engine.Lua;

static class LuaComparison
{
    public static int Compare<T>(this LuaFunction order, T a, T b)
    {
        // Once the function is unusable, every pair counts as equal.
        if (!order.CanBeUsed()) return 0;
        using var call = new LuaCall(order);
        call.Push(a);
        call.Push(b);
        call.Run(1);
        // Sign keeps fractions: 0.5 gives 1, where an int cast gives 0.
        return Math.Sign(call.Get<double>(1));
    }
}
