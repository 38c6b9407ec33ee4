/*
 * Completes the class registrations that AddTo makes for an environment: AddAll then lets a Lua
 * table stand in where C# expects a Hashtable, and gives two vector types an equality operator.
 */
using System.Collections;
using System.Numerics;

namespace Engine.Lua;

/// <summary>The classes that every environment has: maths types, and the Hashtable used for message parameters.</summary>
[LuaClasses(typeof(Color), typeof(Color32), typeof(Rect), typeof(Bounds))]
[LuaClasses(typeof(Vector2), Only = "X Y Zero One Length LengthSquared Distance Dot Lerp Normalize Min Max")]
[LuaClasses(typeof(Vector3), Only = "X Y Z Zero One UnitX UnitY UnitZ Length LengthSquared Distance Dot Cross Lerp Normalize Min Max")]
[LuaClasses(typeof(Vector4), Only = "X Y Z W Zero One Length LengthSquared Dot Lerp Normalize")]
[LuaClasses(typeof(Quaternion), Only = "X Y Z W Identity Inverse Slerp Lerp Dot")]
[LuaClasses(typeof(Hashtable), Only = "Count Add Remove Clear ContainsKey")]
static unsafe partial class CommonClasses
{
    public static void AddAll(LuaEnv env)
    {
        // This has to run first: for a type that isn't registered yet, Of falls back to another
        // class, such as class 0, and the operators below would land there.
        AddTo(env);
        Conversions.Collections[typeof(Hashtable)] =
            static table => new Hashtable(new Dictionary<object, object?>(table.ToPairs<object, object?>()));
        env.Classes.Of(typeof(Vector2)).Operator("__eq", &Same2);
        env.Classes.Of(typeof(Vector3)).Operator("__eq", &Same3);
    }

    /// <summary>
    /// Lua compares userdata by identity, so without __eq two vectors with the same values, pushed
    /// separately, would differ.
    /// </summary>
    static int Same2(LuaStack s) => s.Push(Maths.Same(s.Get<Vector2>(1), s.Get<Vector2>(2)));

    static int Same3(LuaStack s) => s.Push(Maths.Same(s.Get<Vector3>(1), s.Get<Vector3>(2)));
}
